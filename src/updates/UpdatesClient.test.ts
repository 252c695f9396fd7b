/*
 * Checks that a branch name keeps its slashes as folders while # and ? are escaped, as they would
 * otherwise end the path and start a fragment or a query.
 */
import { appNativeConfigState, Environment } from '#/device/environment';
import { Tolva } from '#/state';
import { UpdatesClient } from './UpdatesClient';

test('a branch with signs of its own is asked for under its whole name', () => {
  const tolva = new Tolva();
  tolva.addExternalSingletonState(appNativeConfigState, { environment: Environment.Test });
  const url = new UpdatesClient(tolva).getUpdateUrl({ branch: 'fix/#12?', buildNumber: '7' });
  expect(new URL(url).pathname).toMatch(/^\/bundle\/branch\/fix\/%2312%3F\/7\/tovak-mobile-\w+\.json$/);
});
