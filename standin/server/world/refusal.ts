import type { GrpcStatus } from '#/net/GrpcError';

/** The world says no: the caller sees the status and the message. */
export class Refusal extends Error {
  constructor(
    readonly status: GrpcStatus,
    message: string,
  ) {
    super(message);
    this.name = 'Refusal';
  }
}
