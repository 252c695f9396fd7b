/*
 * Shows a message as a tappable banner at the top of the page, drawn in an overlay of its own, and
 * takes it away on a tap or some time after the page is in view.
 */
import { element, showOverlay } from './overlay';

const SHOWN_MS = 8000;

const STYLES = `
  button {
    position: fixed; inset: 12px 12px auto; margin: auto; max-width: 420px; z-index: 2147483647;
    display: flex; gap: 12px; align-items: center; padding: 14px 16px; text-align: start;
    border: 1px solid #2c3a55; border-radius: 18px; background: #1a2336; color: #f2f5fb;
    font: 600 15px/20px Figtree-SemiBold, system-ui, sans-serif; box-shadow: 0 16px 40px #0009; cursor: pointer;
    animation: drop 300ms cubic-bezier(.2, .9, .3, 1);
  }
  span { flex: none; width: 10px; height: 10px; border-radius: 50%; background: #ff4655; }
  @keyframes drop { from { transform: translateY(-120%); } }
  @media (prefers-reduced-motion: reduce) { button { animation: none; } }
`;

/** A notification as the phone shows it over any app. It stays for a while after the page has come into view. */
export function showBanner(text: string, onOpen: () => void): void {
  const banner = element('button', { testId: 'push-banner' }, [element('span'), text]);
  const remove = showOverlay(STYLES, banner);
  banner.onclick = () => {
    remove();
    onOpen();
  };
  const hideLater = () => {
    // While the page is hidden the listener stays and no time is counted. The first moment in view
    // removes it, so a single timer of 8 seconds is started.
    if (document.hidden) return;
    document.removeEventListener('visibilitychange', hideLater);
    setTimeout(remove, SHOWN_MS);
  };
  document.addEventListener('visibilitychange', hideLater);
  // A page already in view may send no further event, so the countdown must be started here.
  hideLater();
}
