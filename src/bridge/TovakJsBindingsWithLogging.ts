import { logBindings } from '#/base/logging';
import type { NativeApi } from './NativeApi';
import { type AsyncCall, TovakJsBindings } from './TovakJsBindings';

/** Answers of these hold the access token. */
const SECRET_ANSWERS = 'TovakJsBindings.Identity.';

/** Writes every asynchronous call and its answer to the log. */
export class TovakJsBindingsWithLogging extends TovakJsBindings {
  constructor(api: NativeApi) {
    super(api);
    this._asyncCallback = withLogging(this._asyncCallback);
  }
}

const withLogging =
  (call: AsyncCall): AsyncCall =>
  (name, args, onDone) => {
    logBindings(name, args, true);
    call(name, args, (result, error) => {
      logBindings(
        `${name} ${error ? 'failed' : 'answered'}`,
        error ?? (name.startsWith(SECRET_ANSWERS) ? {} : result),
        true,
      );
      onDone(result, error);
    });
  };
