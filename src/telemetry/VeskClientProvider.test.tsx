import { act, render, screen } from '@testing-library/react-native';
import { useEffect } from 'react';
import { Text } from 'react-native';
import { Tolva, TolvaRoot, tolvaState } from '#/state';
import { provideTelemetrySources, type TelemetryUser } from './sources';
import { VeskClient } from './VeskClient';
import { VeskClientProvider } from './VeskClientProvider';
import { useVeskClient, veskClientState } from './veskClientState';

const user = (accountId: string): TelemetryUser => ({ accountId, playerNetworkId: 'PSN' });
const userState = tolvaState<TelemetryUser>({ debugName: 'user', default: user('juno') });

/** Reports as early as a screen part can. */
function Screen() {
  const client = useVeskClient();
  useEffect(() => client.triggerPageView({}), [client]);
  return <Text>screen</Text>;
}

beforeAll(() => jest.useFakeTimers());
afterAll(() => jest.useRealTimers());

test('what is shown to a user reports under their name from its first event', () => {
  const tolva = new Tolva();
  const client = new VeskClient(() => Promise.resolve(200));
  const send = jest.spyOn(client, 'addEventToQueue');
  tolva.addExternalSingletonState(veskClientState, client);
  provideTelemetrySources(tolva, { user: (store) => store.get(userState) });

  render(
    <TolvaRoot tolva={tolva}>
      <VeskClientProvider>
        <Screen />
      </VeskClientProvider>
    </TolvaRoot>,
  );
  expect(screen.getByText('screen')).toBeTruthy();
  act(() => tolva.set(userState, user('marlow')));
  const reporters = send.mock.calls.map(
    ([event]) => (JSON.parse(event) as { core: { pid: string } }).core.pid,
  );
  expect(reporters).toEqual(['juno', 'marlow']);
});
