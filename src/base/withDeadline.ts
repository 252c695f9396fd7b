/** How long whoever is asked once may take to answer, and a stream that is read to its end to go on. */
export const ANSWER_MS = 30_000;

/** Rejects when there is no answer within the given milliseconds. A later one changes nothing. */
export function withDeadline<T>(
  answer: Promise<T>,
  ms = ANSWER_MS,
  toLateError = () => new Error(`No answer within ${ms} ms`),
): Promise<T> {
  return new Promise((resolve, reject) => {
    const timer = setTimeout(() => reject(toLateError()), ms);
    answer.then(resolve, reject).finally(() => clearTimeout(timer));
  });
}
