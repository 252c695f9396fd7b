/** A failure with a code and a detail, as the native side and the sign-in report it. */
export class NativeError extends Error {
  constructor(
    readonly errorCode: string | undefined,
    message: string,
    override readonly cause?: unknown,
  ) {
    super(message);
    this.name = 'NativeError';
  }
}
