/** Rejects when there is no answer within the given milliseconds. A later one changes nothing. */
export function withDeadline<T>(
  answer: Promise<T>,
  ms: number,
  toLateError = () => new Error(`No answer within ${ms} ms`),
): Promise<T> {
  return new Promise((resolve, reject) => {
    const timer = setTimeout(() => reject(toLateError()), ms);
    answer.then(resolve, reject).finally(() => clearTimeout(timer));
  });
}
