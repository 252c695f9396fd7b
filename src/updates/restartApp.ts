/*
 * Notes the restart in the crash log, then starts it without waiting; a failure goes to the error
 * handler, not to the caller.
 */
import { crashlyticsLog } from '#/base/crashReports';
import { errorHandler } from '#/base/errorHandler';
import { restart } from '#/platform/restart';

/** Loads the script bundle anew. */
export function restartApp(): void {
  crashlyticsLog('[JS] Restart called');
  restart().catch((error: unknown) => errorHandler(error, 'restartApp'));
}
