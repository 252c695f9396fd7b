/** Closes an exhaustive choice: the compiler accepts it only where no case is left. */
export function assertUnreachable(message: string, value: never): never {
  throw new Error(message, { cause: value });
}

export function assertDefined<T>(
  value: T,
  message = 'A required value is missing',
): asserts value is NonNullable<T> {
  if (value === undefined || value === null) throw new Error(message);
}
