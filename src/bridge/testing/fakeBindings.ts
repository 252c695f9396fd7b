import { NativeApi } from '../NativeApi';
import type { TovakServices } from '../services';
import { TovakJsBindings } from '../TovakJsBindings';

type Overrides = { [S in keyof TovakServices]?: Partial<TovakServices[S]> };

/** Refuses every call, so that a test notices what it did not expect. */
class RefusingApi extends NativeApi {
  start(onReady: () => void): void {
    onReady();
  }
  callJsBindingAsync(_id: number, service: string, method: string): never {
    throw new Error(`Unexpected call of ${service}.${method}`);
  }
  callJsBindingSync(service: string, method: string): never {
    throw new Error(`Unexpected call of ${service}.${method}`);
  }
}

/** Bindings for tests. Members that are not given refuse their calls; events work. */
export function fakeBindings(overrides: Overrides = {}): TovakJsBindings {
  const bindings = new TovakJsBindings(new RefusingApi());
  for (const [service, members] of Object.entries(overrides)) {
    Object.assign(bindings[service as keyof TovakServices], members);
  }
  return bindings;
}
