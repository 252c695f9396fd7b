/*
 * Builds the table of routes that serve drawn and uploaded pictures and let a player change their
 * own. Each handler gets the part of the path that its pattern captures as a name. Changes go to
 * the world's portraits, from which the upload route reads them back, and both changing routes
 * first compare the caller with the player in the path.
 */
import { GrpcStatus } from '#/net/GrpcError';
import { drawAvatar } from './pictures/avatar';
import { readPicture } from './pictures/readPicture';
import { json, picture, type Route } from './plainAnswers';
import { isSystemAvatar, pathOfDrawing, systemAvatars } from './world/portraits';
import { Refusal } from './world/refusal';
import type { World } from './world/world';

/**
 * The gallery list announces this id and the next route's pattern is built from it, so the two
 * cannot drift apart.
 */
const GALLERY = 'everybody';

/** Players' pictures, and the service by which they choose or upload one. */
export const avatarAnswers = (world: World): readonly Route[] => [
  [
    'GET',
    /^\/avatars\/(.+)\.png$/,
    ({ name }) => picture(drawAvatar(isSystemAvatar(name) ? name : world.player(name).id)),
  ],
  [
    'GET',
    /^\/uploads\/(\d+)$/,
    ({ name }) => {
      const upload = world.portraits.uploaded(Number(name));
      return upload
        ? { type: upload.type, body: upload.bytes }
        : json({ message: `There is no upload ${name}` }, 404);
    },
  ],
  [
    'GET',
    /^\/proxy\/playeravatar\/galleries\/frontend$/,
    ({ identify }) => {
      // Called only for its refusal: a caller who cannot be identified gets no list.
      identify();
      return json({ galleries: [{ galleryId: GALLERY }] });
    },
  ],
  [
    'GET',
    new RegExp(`^/proxy/playeravatar/galleries/${GALLERY}/systemavatars$`),
    ({ identify, origin }) => {
      identify();
      const avatars = systemAvatars.map((avatarId) => ({
        avatarId,
        links: [`${origin}${pathOfDrawing(avatarId)}`],
      }));
      return json({ avatars });
    },
  ],
  [
    'POST',
    /^\/proxy\/playeravatar\/users\/([^/]+\/systemavatars\/[^/]+)$/,
    ({ identify, name }) => {
      // "juno/systemavatars/comet" splits into three parts, of which the middle one is skipped.
      const [playerId = '', , avatarId = ''] = name.split('/');
      requireSelf(identify(), playerId);
      world.portraits.choose(playerId, avatarId);
      return json({});
    },
  ],
  [
    'POST',
    /^\/proxy\/playeravatar\/users\/([^/]+)\/avatars$/,
    async ({ identify, name, readBody }) => {
      // Checked before the body is read, so a stranger's upload is never decoded.
      requireSelf(identify(), name);
      const { images } = (await readBody()) as { images?: unknown[] };
      // Just the first image counts. The percent-encoding has to come off before the base64 is
      // read.
      const bytes = Buffer.from(decodeURIComponent(String(images?.[0])), 'base64');
      // The type is found from the bytes themselves, not from anything the caller claims, and it
      // is served with the upload later.
      const type = readPicture(bytes);
      if (!type) return json({ message: 'The file is no picture of reasonable size' }, 400);
      world.portraits.upload(name, { type, bytes });
      return json({});
    },
  ],
];

/**
 * Throws instead of returning a flag, so a handler that goes on past it is known to act for the
 * player.
 */
function requireSelf(callerId: string, playerId: string): void {
  if (callerId !== playerId)
    throw new Refusal(GrpcStatus.PERMISSION_DENIED, `${callerId} may not change the picture of ${playerId}`);
}
