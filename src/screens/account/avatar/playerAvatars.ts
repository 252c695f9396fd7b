/*
 * Reads the pictures on offer and changes the user's avatar through the players' picture service.
 * Changes wait in a queue and each is tied to the sign-in under which it was made, so that it is
 * neither sent nor reported after that sign-in has ended. Reading skips the queue and rejects on
 * failure, leaving it to the caller to ask again, whereas a change turns its outcome into a
 * dialog. Both go through the same request, which picks the gateway and adds the authorization.
 */
import { LOG_DEV, LogStyles } from '#/base/logging';
import { setting } from '#/base/settings';
import { Turns } from '#/base/Turns';
import { tovakBindingsState } from '#/bridge/tovakBindingsState';
import { getUser } from '#/data/user/userState';
import { isProductionBuild } from '#/device/environment';
import { __skip } from '#/i18n/translate';
import { getAuthorization } from '#/net/accessToken';
import { fetchText } from '#/net/fetchText';
import { developmentServerUrl } from '#/platform/developmentServer';
import { type Infer, type Schema, t } from '#/schema/t';
import { signInState, type Tolva, tolvaSingleton } from '#/state';
import { showConfirmModal } from '#/ui/modals/showConfirmModal';

const GATEWAY_PRODUCTION = setting('apiGateway.prod', developmentServerUrl);
const GATEWAY = setting('apiGateway.test', developmentServerUrl);

/** A picture that the publisher offers, with its addresses. */
const systemAvatar = t.object({ avatarId: t.string, links: t.array(t.string) });
export type SystemAvatar = Infer<typeof systemAvatar>;

/** An empty list may be missing. */
const galleriesAnswer = t.object({}, { galleries: t.array(t.object({ galleryId: t.string })) });
const avatarsAnswer = t.object({}, { avatars: t.array(systemAvatar) });

/** The service of players' pictures. */
export class PlayerAvatars {
  /** Changes reach the service in the order in which the user made them. */
  private changes = new Turns();

  constructor(private readonly tolva: Tolva) {
    // The next user gets a fresh queue and needn't wait for the previous user's requests. Changes
    // left in the old queue stop at their own isCurrent check.
    tolva.getUntracked(signInState).onEnd(() => {
      this.changes = new Turns();
    });
  }

  async fetchSystemAvatars(): Promise<readonly SystemAvatar[]> {
    // Uses the first gallery and ignores others. A missing list counts as empty, and either way
    // gallery is undefined and no second request is made.
    const { galleries: [gallery] = [] } = await this.read('galleries/frontend', galleriesAnswer);
    if (!gallery) return [];
    const path = `galleries/${encodeURIComponent(gallery.galleryId)}/systemavatars?status=approved&size=1`;
    return (await this.read(path, avatarsAnswer)).avatars ?? [];
  }

  chooseSystemAvatar(avatarId: string): Promise<void> {
    return this.change(`systemavatars/${encodeURIComponent(avatarId)}`);
  }

  /** Takes the Base64 text of a picture file. */
  upload(base64: string): Promise<void> {
    // The text is percent-escaped inside the JSON, so 'a+b/c=' goes out as 'a%2Bb%2Fc%3D'.
    return this.change('avatars', JSON.stringify({ images: [encodeURIComponent(base64)] }));
  }

  /** Tells the user what came of it. */
  private change(path: string, body?: string): Promise<void> {
    // Taken when the user makes the change, not when its turn comes. Taken inside send, it would
    // tie a waiting change to whoever is signed in by then.
    const isCurrent = this.tolva.getUntracked(signInState).hold();
    const send = async () => {
      // Read when the turn comes. Without a user id the change ends silently, with no request and
      // no dialog.
      const userId = getUser(this.tolva).data?.tokenInfo.userId;
      if (!isCurrent() || !userId) return;
      // Both outcomes become a boolean, so a failed request doesn't reject send; callers such as
      // the cropper drop the promise and would leave a rejection unhandled.
      const isDone = await this.request(`users/${userId}/${path}`, { method: 'POST', body }).then(
        () => true,
        () => false,
      );
      // Asked again because the sign-in may have ended during the request.
      if (isCurrent()) showOutcome(this.tolva, isDone);
    };
    return this.changes.take(send);
  }

  private async read<T>(path: string, schema: Schema<T>): Promise<T> {
    // An answer that doesn't fit the schema rejects just like a failed request.
    return schema.parseString(await this.request(path, { method: 'GET' }));
  }

  private async request(path: string, init: { method: string; body?: string }): Promise<string> {
    try {
      const gateway = isProductionBuild(this.tolva) ? GATEWAY_PRODUCTION : GATEWAY;
      const headers = {
        'Content-Type': 'application/json',
        Accept: 'application/json',
        ...(await getAuthorization(this.tolva.getUntracked(tovakBindingsState))),
      };
      const url = `${gateway}/proxy/playeravatar/${path}`;
      const { ok, status, text } = await fetchText(url, { ...init, headers });
      // Thrown inside the try on purpose of the shared path below: a refused request is logged and
      // passed on exactly like a broken connection or a missing token.
      if (!ok) throw new Error(JSON.stringify({ status, errorText: text }));
      return text;
    } catch (error) {
      LOG_DEV(`Failed to ${init.method} ${path}`, error, LogStyles.error);
      throw error;
    }
  }
}

const showOutcome = (tolva: Tolva, isDone: boolean) =>
  showConfirmModal(tolva, {
    isNotice: true,
    title: isDone ? __skip('Success!') : __skip("That didn't work"),
    message: isDone
      ? __skip('Your avatar is successfully updated! It might take a few minutes to see the change')
      : __skip('There was an issue uploading the avatar. Please try again later.'),
    confirmButtonProps: { label: isDone ? __skip('Cool!') : __skip(':('), onPress: () => {} },
  });

export const [playerAvatarsState, usePlayerAvatars] = tolvaSingleton({
  debugName: 'playerAvatarsState',
  // The queue lives in the instance, so changes keep their order only among callers that share it.
  create: (tolva) => new PlayerAvatars(tolva),
});
