/** Whole milliseconds as "5.4" or "1:05.4". Tenths are cut off, so that nobody is shown slower than they were. */
export function formatPlayTime(milliseconds: number): string {
  const tenths = Math.floor(milliseconds / 100) % 10;
  const wholeSeconds = Math.floor(milliseconds / 1000);
  const minutes = Math.floor(wholeSeconds / 60);
  const seconds = wholeSeconds % 60;
  return minutes ? `${minutes}:${String(seconds).padStart(2, '0')}.${tenths}` : `${seconds}.${tenths}`;
}
