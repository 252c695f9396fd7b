import { DevserviceGrpcApi } from './DevserviceGrpcApi';

test('ending a subscription ends its call', async () => {
  const cancel = jest.fn();
  const handle = { onData: jest.fn(), onEnd: jest.fn(), onError: jest.fn(), cancel };
  const client = { makeServerStreamingRequest: () => Promise.resolve(handle) };
  const { PartyService } = new DevserviceGrpcApi(client as never);
  const unsubscribe = PartyService.subscribeToPartyChanged({});
  await new Promise((resolve) => setImmediate(resolve));
  expect(cancel).not.toHaveBeenCalled();
  unsubscribe();
  expect(cancel).toHaveBeenCalledTimes(1);
});
