import { GrpcStatus } from '#/net/GrpcError';
import type { Channels } from './channels';
import { Refusal } from './refusal';
import type { SocialGraph } from './social';

/** What one player has to say against another. */
export interface Grievance {
  from: string;
  about: string;
  subject: 'name' | 'chat' | 'avatar';
  category: string;
  /** The network of the name. */
  contentSource?: string;
  chatId?: string;
}

/** The publisher's support: takes in what players report. */
export class Grievances {
  readonly all: Grievance[] = [];

  constructor(
    private readonly social: SocialGraph,
    private readonly channels: Channels,
  ) {}

  take(grievance: Grievance): void {
    const { from, about, subject, chatId = '' } = grievance;
    this.social.requireOther(from, about);
    if (subject === 'chat' && !this.channels.channel(from, chatId).members.has(about))
      throw new Refusal(GrpcStatus.INVALID_ARGUMENT, `${about} is not in the chat ${chatId}`);
    this.all.push(grievance);
  }
}
