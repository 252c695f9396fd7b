/*
 * Shows a modal dialog with one button per player and turns the person's choice into a promise. A
 * player's button resolves it with the id, while the two footer buttons and the Escape key reject
 * it with an error. Whichever way it ends, finish takes the overlay away first.
 */
import { element, showOverlay } from './overlay';

/**
 * One entry of the list that Identity fetches from /players. The id is what /sign-in is later
 * asked for; the rest is for display.
 */
export interface Player {
  id: string;
  displayName: string;
  tagline: string;
  avatarUrl: string;
}

/**
 * The error text when the person backs out, by button or key. It differs from FAILED, so the two
 * endings can be told apart by message.
 */
const CANCELLED = 'onBrowserCancel(): Login canceled by user. [4001] (pelk::FoundationError)';
const FAILED = 'The sign-in failed, as you asked. [500] (pelk::FoundationError)';

/**
 * Bare tag names are enough as selectors, since the overlay's shadow root keeps these rules from
 * the page. The width leaves a margin on small screens: 360px across gives min(400, 336), so
 * 336px. A long list scrolls between the header and the footer, which stay in place.
 */
const STYLES = `
  * { box-sizing: border-box; margin: 0; }
  dialog {
    width: min(400px, 100vw - 24px); max-height: min(680px, 100dvh - 24px); margin: auto; padding: 0;
    display: flex; flex-direction: column; overflow: hidden; border: 1px solid #2c3a55; border-radius: 24px;
    background: radial-gradient(120% 60% at 50% 0, #22304d, #121a2a 70%); color: #f2f5fb;
    font: 400 14px/20px Figtree-Regular, system-ui, sans-serif; box-shadow: 0 24px 80px #000c;
    animation: rise 350ms cubic-bezier(.2, .9, .3, 1);
  }
  dialog::backdrop { background: #070b13d9; }
  header { padding: 24px 24px 12px; }
  h1 { font: 600 22px/28px Figtree-SemiBold, system-ui, sans-serif; }
  header p, small { color: #9fadc6; }
  ul { overflow: auto; outline: none; padding: 4px 12px; list-style: none; }
  li button {
    display: flex; align-items: center; gap: 14px; width: 100%; min-height: 64px; padding: 8px 12px;
    border: 0; border-radius: 16px; background: none; color: inherit; font: inherit; text-align: start; cursor: pointer;
  }
  li button:hover, li button:focus-visible { background: #ffffff14; outline: none; }
  li button:focus-visible { box-shadow: inset 0 0 0 2px #ff4655; }
  img { flex: none; width: 44px; height: 44px; border-radius: 50%; background: #22304d; }
  strong { display: block; font: 600 16px/20px Figtree-SemiBold, system-ui, sans-serif; }
  footer { display: flex; justify-content: space-between; padding: 10px 14px 14px; border-top: 1px solid #ffffff14; }
  footer button {
    min-height: 44px; padding: 0 12px; border: 0; border-radius: 12px; background: none; color: #9fadc6;
    font: 600 14px/20px Figtree-SemiBold, system-ui, sans-serif; cursor: pointer;
  }
  footer button:hover, footer button:focus-visible { color: #fff; background: #ffffff14; outline: none; }
  @keyframes rise { from { transform: translateY(24px); opacity: 0; } }
  @media (prefers-reduced-motion: reduce) { dialog { animation: none; } }
`;

/** Stands for the account sign-in page. Resolves with the chosen player's id. */
export function choosePlayer(players: readonly Player[]): Promise<string> {
  return new Promise((resolve, reject) => {
    // The handler uses finish, which is declared further down. It runs on a click, when finish has
    // long been set.
    const option = ({ id, displayName, tagline, avatarUrl }: Player) =>
      element('li', {}, [
        element('button', { testId: `sign-in-${id}`, onclick: () => finish(() => resolve(id)) }, [
          element('img', { src: avatarUrl, alt: '' }),
          element('span', {}, [element('strong', {}, [displayName]), element('small', {}, [tagline])]),
        ]),
      ]);
    const cancel = () => finish(() => reject(new Error(CANCELLED)));
    const fail = () => finish(() => reject(new Error(FAILED)));
    const title = 'Who is playing?';
    const dialog = element('dialog', { testId: 'player-chooser', ariaLabel: title, dir: 'ltr' }, [
      element('header', {}, [
        element('h1', {}, [title]),
        element('p', {}, ['This page stands in for the account sign-in.']),
      ]),
      element('ul', {}, players.map(option)),
      element('footer', {}, [
        element('button', { testId: 'sign-in-cancel', onclick: cancel }, ['Cancel']),
        element('button', { testId: 'sign-in-fail', onclick: fail }, ['Let it fail']),
      ]),
    ]);
    // The overlay must be in the document before showModal, which throws for a dialog that is not
    // connected.
    const remove = showOverlay(STYLES, dialog);
    // Removes the dialog instead of closing it: the styles give it display: flex, so a closed one
    // would still be drawn.
    const finish = (settle: () => void) => {
      remove();
      settle();
    };
    // Browsers fire this event for Escape. Without it the dialog would close but the promise would
    // never settle, and the login would wait forever.
    dialog.oncancel = cancel;
    dialog.showModal();
  });
}
