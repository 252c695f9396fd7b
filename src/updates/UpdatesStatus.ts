/** Where the search for another script bundle stands. */
export enum UpdatesStatus {
  IDLE = 'Idle',
  CHECKING = 'Checking',
  DOWNLOADING = 'Downloading',
  UP_TO_DATE = 'UpToDate',
  IN_COOLDOWN = 'InCooldown',
  RESTART_NEEDED = 'RestartNeeded',
  RESTARTING = 'Restarting',
  ERROR = 'Error',
  NOT_AVAILABLE = 'NotAvailable',
}
