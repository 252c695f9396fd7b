/*
 * Runs the phone transport against a mocked native module. The tests take the listener that the
 * constructor registered and raise native events through it by hand, or look at what an immediate
 * call sends and returns.
 */
import { onNativeEvent } from '#/platform/nativeModule';
import { MobileNativeApi } from './MobileNativeApi';

const mockCallSync = jest.fn<{ args: unknown[] }, [unknown]>(() => ({ args: [0, 1, 'result'] }));
// Jest moves this above the imports, so callSync reads mockCallSync only when it is called.
jest.mock('#/platform/nativeModule', () => ({
  onNativeEvent: jest.fn(),
  tovakMobileModule: { callSync: (call: unknown) => mockCallSync(call) },
}));

const createApi = () => {
  const api = new MobileNativeApi();
  // The newest transport registered last, so the last call holds its listener as second argument.
  const raise = jest.mocked(onNativeEvent).mock.lastCall![1] as (event: {
    funcName: string;
    args: unknown;
  }) => void;
  return { api, raise };
};

test('a delivery that throws is logged without its payload and stops no other', () => {
  const log = jest.spyOn(console, 'error').mockImplementation(() => {});
  const { api, raise } = createApi();
  // Only the first delivery throws; the second must still arrive.
  const deliver = jest.fn().mockImplementationOnce(() => {
    throw new Error('broken');
  });
  api.onCppToJsCalls = deliver;
  const response = { funcName: 'asyncJsCallResponse', args: { accessToken: 'secret' } };
  raise(response);
  raise(response);
  raise({ funcName: 'something else', args: { accessToken: 'secret' } });
  expect(deliver.mock.calls).toEqual(Array(2).fill([[['asyncJsCallResponse', response.args]]]));
  // One line is for the throw, the other for the unknown name, which isn't delivered.
  expect(log).toHaveBeenCalledTimes(2);
  expect(JSON.stringify(log.mock.calls)).not.toContain('secret');
});

test('an immediate call gives the third element of the reply', () => {
  expect(createApi().api.callJsBindingSync('S', 'm', [])).toBe('result');
  expect(mockCallSync).toHaveBeenCalledWith({
    funcName: 'anything',
    args: ['S', 'm', []],
    id: 0,
  });
});
