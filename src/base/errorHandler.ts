import { crashlyticsRecordError } from './crashReports';

/** The one way by which a failure is written to the console and into the crash report. */
export function errorHandler(error: unknown, context?: string | null): void {
  console.error(error);
  crashlyticsRecordError(error, context ?? 'ErrorBoundary');
}

/** For failures of something the user asked for. */
export const errorAlertHandler = errorHandler;
