/*
 * Passes log lines, attributes and errors to the platform's crash reporter, and turns whatever was
 * thrown into an error first.
 */
import { toError } from './toError';
import { crashReports } from '#/platform/crashReports';

export function enableCrashlyticsCollection(): void {
  if (crashReports.isCollectionEnabled) return;
  // A failure to switch collection on is only printed, so the caller carries on.
  try {
    crashReports.setCollectionEnabled(true);
  } catch (error) {
    console.error(error);
  }
}

export function crashlyticsLog(text: string): void {
  crashReports.log(text);
}

export function crashlyticsSetAttribute(name: string, value: string): void {
  crashReports.setAttribute(name, value);
}

export function crashlyticsRecordError(error: unknown, name?: string): void {
  crashReports.recordError(toError(error), name);
}
