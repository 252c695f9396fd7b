import { parseDevserviceAddress } from './devserviceAddress';
import { getDevserviceGrpc } from './devserviceClient';

test.each([
  ['h:8082', 8082, 'default', 'default'],
  ['h:8082//p', 8082, '', 'p'],
  ['h:8082:9/e/p/x', 8082, 'e', 'p'],
])('%s', (address, port, env, profile) => {
  expect(parseDevserviceAddress(address)).toEqual({ host: 'h', port, env, profile });
  expect(getDevserviceGrpc(address).grpcMetadata).toEqual({
    'x-tovak-devservice-env': env,
    'x-tovak-devservice-profile': profile,
  });
});

test.each(['', 'h', ':8082', 'h:', 'h:x', 'https://h:8082'])('refuses "%s"', (address) => {
  expect(() => parseDevserviceAddress(address)).toThrow(
    `Invalid devservice URL: "${address}". Expected format: host:port/env/profile`,
  );
});
