import { __skip } from '#/i18n/translate';
import { showErrorToast } from '#/overlays/showToast';
import { type Tolva } from '#/state';
import { restartApp } from '#/updates/restartApp';

/** Starts the app anew with what was stored. What the device couldn't store would be missing after the restart. */
export async function restartWhenStored(tolva: Tolva, storing: Promise<boolean>): Promise<void> {
  if (await storing) restartApp();
  else showErrorToast(tolva, { title: __skip('The device could not store this') });
}
