/**
 * The app's crash reports. No reporting service ships with the app, so what a report would carry goes to the device
 * log, where the system's own crash records stand beside it.
 */
class CrashReports {
  isCollectionEnabled = false;

  setCollectionEnabled(enabled: boolean): void {
    this.isCollectionEnabled = enabled;
  }

  log(text: string): void {
    this.write(text);
  }

  setAttribute(name: string, value: string): void {
    this.write(`${name}: ${value}`);
  }

  recordError(error: Error, name?: string): void {
    this.write(`${name ?? error.name}: ${error.message}`);
  }

  private write(line: string) {
    if (this.isCollectionEnabled) console.debug(`[crash report] ${line}`);
  }
}

export const crashReports = new CrashReports();
