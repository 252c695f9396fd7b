/*
 * Keeps seen marks in memory by section and mirrors them to device storage under a key of section
 * and user id. Sections are made when first asked for; init sets the user and loads those that
 * exist, and later ones load on creation. Changes in a section come back through its throttled
 * save, and the end of the sign-in resets everything for the next user.
 */
import type { Disposer } from '#/base/Disposers';
import { WARN_INTERNAL } from '#/base/logging';
import { throttle } from '#/base/throttle';
import { deviceStorage } from '#/platform/storage';
import { type SignIn, signInState, type Tolva, tolvaSingleton, untrackedContext } from '#/state';
import { SeenState, type SeenItemId } from './SeenState';

export enum SeenStateSection {
  GameInvites = 'GameInvites',
  FriendRequests = 'FriendRequests',
  CrossGameInvites = 'CrossGameInvites',
  GameToCommunity = 'GameToCommunity',
}

const SAVE_INTERVAL_MS = 2000;

const isItemId = (id: unknown): id is SeenItemId => typeof id === 'string' || typeof id === 'number';

interface Section {
  state: SeenState;
  save: ReturnType<typeof throttle<void>>;
}

/** What the signed-in user has seen, section by section. Each user's own is kept on the device. */
export class SeenStateMap {
  private readonly sections = new Map<SeenStateSection, Section>();
  private userId?: string;

  constructor(private readonly signIn: SignIn) {
    // The order matters: a flushed save reads the section's seen items and the user id, so both
    // must still be there. The emptied sections stay in the map and serve the next user.
    signIn.onEnd(() => {
      for (const { state, save } of this.sections.values()) {
        save.flush();
        state.clear();
      }
      this.userId = undefined;
    });
  }

  get(section: SeenStateSection): SeenState {
    const known = this.sections.get(section);
    if (known) return known.state;
    const save = throttle(() => this.save(section), { wait: SAVE_INTERVAL_MS, leading: true });
    const state = new SeenState(save);
    this.sections.set(section, { state, save });
    if (this.userId) void this.load(section, this.userId);
    return state;
  }

  /** Loads what this user has seen. */
  async init(userId: string): Promise<void> {
    this.userId = userId;
    await Promise.all([...this.sections.keys()].map((section) => this.load(section, userId)));
  }

  private async load(section: SeenStateSection, userId: string): Promise<void> {
    // Taken before the read, so that a text arriving after the sign-in has ended is dropped
    // instead of marking items for the next user.
    const isCurrent = this.signIn.hold();
    try {
      const text = await deviceStorage.getItem(storageKey(section, userId));
      if (!text || !isCurrent()) return;
      const ids: unknown = JSON.parse(text);
      // Merged, not replaced: items marked while the read was under way stay seen.
      if (Array.isArray(ids) && ids.every(isItemId)) this.get(section).addItemsSeenInPreviousSession(ids);
      else WARN_INTERNAL('loadSeenState', `stored data is invalid${text}`);
    } catch (error) {
      WARN_INTERNAL(`loadSeenState: Failed reading localstorage for seen state: ${section}`, error);
    }
  }

  private save(section: SeenStateSection): void {
    if (!this.userId) {
      WARN_INTERNAL('saveSeenState', "can't save seen state, userId is missing");
      return;
    }
    // Only ids in the list are written: with a, b and c seen and b gone from the list, the text
    // becomes ["a","c"].
    deviceStorage
      .setItem(storageKey(section, this.userId), JSON.stringify(this.get(section).getSeenItems()))
      .catch((error: unknown) => WARN_INTERNAL('saveSeenState', error));
  }
}

const storageKey = (section: SeenStateSection, userId: string) => `SeenItems-${section}-${userId}`;

export const [seenStateMapState, useSeenStateMap] = tolvaSingleton({
  debugName: 'seenStateMapState',
  create: (tolva) => new SeenStateMap(tolva.get(signInState)),
});

/** Keeps a section's items those of a list, which is read where reads are followed. Nothing: it isn't known yet. */
export function followSeenItems(
  tolva: Tolva,
  section: SeenStateSection,
  getItemIds: () => readonly SeenItemId[] | undefined,
): Disposer {
  const seenState = tolva.get(seenStateMapState).get(section);
  // Only getItemIds is tracked, so this reruns when what it reads changes and not when a mark
  // does. An empty list is known and removes the items; undefined leaves them as they are.
  return tolva.autorun(() => {
    const ids = getItemIds();
    if (ids) untrackedContext(() => seenState.setItems(ids));
  });
}

export const useSeenState = (section: SeenStateSection): SeenState => useSeenStateMap().get(section);
export const useFriendInvitesSeenStatus = (): SeenState => useSeenState(SeenStateSection.FriendRequests);
export const useGameInvitesSeenStatus = (): SeenState => useSeenState(SeenStateSection.GameInvites);
