import { withDeadline } from '#/base/withDeadline';
import { type CallHeaders } from '../GrpcError';
import { GrpcWebWrapper } from '../GrpcWebWrapper';
import { DEFAULT_DEVSERVICE_ADDRESS, parseDevserviceAddress } from './devserviceAddress';
import { DevserviceGrpcApi } from './DevserviceGrpcApi';

export interface DevserviceClientOptions {
  /** Host and port of the gRPC-Web endpoint itself. */
  url?: string;
  useTls?: boolean;
  env?: string;
  profile?: string;
}

export interface DevserviceClient {
  grpcClient: GrpcWebWrapper;
  grpcMetadata: CallHeaders;
}

const REACHABILITY_TIMEOUT_MS = 5000;

/** Throws when the address is malformed. */
export function getDevserviceGrpc(
  address = DEFAULT_DEVSERVICE_ADDRESS,
  options: DevserviceClientOptions = {},
): DevserviceClient {
  const { host, port, env, profile } = parseDevserviceAddress(address);
  const grpcMetadata = {
    'x-tovak-devservice-env': options.env ?? env,
    'x-tovak-devservice-profile': options.profile ?? profile,
  };
  const grpcClient = new GrpcWebWrapper(
    options.url ?? `${host}:${port + 1}`,
    options.useTls ?? true,
    () => grpcMetadata,
  );
  return { grpcClient, grpcMetadata };
}

/** Whether a developer service answers at the address and knows who the app is to run as. Never rejects. */
export async function testDevserviceUrl(
  address?: string,
  options?: DevserviceClientOptions,
): Promise<boolean> {
  try {
    const { IdentityService } = new DevserviceGrpcApi(getDevserviceGrpc(address, options).grpcClient);
    const { tokenInfo } = await withDeadline(IdentityService.getTokenInfo({}), REACHABILITY_TIMEOUT_MS);
    return tokenInfo !== undefined;
  } catch (error) {
    console.error('The developer service cannot be reached', error);
    return false;
  }
}
