import { tolvaExternalSingleton } from '#/state';
import type { TovakJsBindings } from './TovakJsBindings';

/** The one bridge object; start-up puts it in. */
export const [tovakBindingsState, useTovakBindings] = tolvaExternalSingleton<TovakJsBindings>({
  debugName: 'tovakBindingsState',
});
