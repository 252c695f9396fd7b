import { GrpcStatus } from '#/net/GrpcError';
import { Refusal } from './refusal';

/** The pictures that everybody may choose. */
export const systemAvatars = [
  'comet',
  'harbour',
  'lantern',
  'meadow',
  'orbit',
  'prism',
  'quartz',
  'ripple',
  'summit',
  'tempo',
  'velvet',
  'willow',
] as const;

export interface Upload {
  type: string;
  bytes: Buffer;
}

/** Which picture each player has. A new one has a new address, so that nobody keeps seeing the old one. */
export class Portraits {
  private readonly chosen = new Map<string, string>();
  private readonly uploads: Upload[] = [];

  /** The address of the player's picture on this server. */
  pathOf(playerId: string): string {
    return this.chosen.get(playerId) ?? pathOfDrawing(playerId);
  }

  choose(playerId: string, avatarId: string): void {
    if (!isSystemAvatar(avatarId))
      throw new Refusal(GrpcStatus.NOT_FOUND, `There is no avatar ${avatarId} in the gallery`);
    this.chosen.set(playerId, pathOfDrawing(avatarId));
  }

  upload(playerId: string, picture: Upload): void {
    this.uploads.push(picture);
    this.chosen.set(playerId, `/uploads/${this.uploads.length}`);
  }

  uploaded(number: number): Upload | undefined {
    return this.uploads[number - 1];
  }
}

export const pathOfDrawing = (name: string): string => `/avatars/${name}.png`;

export const isSystemAvatar = (name: string): boolean => (systemAvatars as readonly string[]).includes(name);
