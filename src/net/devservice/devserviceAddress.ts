import { setting } from '#/base/settings';

const HOSTED_DEVSERVICE = setting('devserviceHost', 'devservice.invalid').toLowerCase();

export const DEFAULT_DEVSERVICE_ADDRESS = `${HOSTED_DEVSERVICE}:8082/default/default`;

export interface DevserviceAddress {
  host: string;
  port: number;
  env: string;
  profile: string;
}

/** Reads "host:port/env/profile". A left-out env or profile is "default", an empty one stays empty. */
export function parseDevserviceAddress(address: string): DevserviceAddress {
  const [hostAndPort = '', env = 'default', profile = 'default'] = address.split('/');
  const [host, port] = hostAndPort.split(':');
  if (!host || !port || !/^\d+$/.test(port)) {
    throw new Error(`Invalid devservice URL: "${address}". Expected format: host:port/env/profile`);
  }
  return { host, port: Number(port), env, profile };
}

export function isHostedDevservice(address: string): boolean {
  return address.toLowerCase().startsWith(HOSTED_DEVSERVICE);
}
