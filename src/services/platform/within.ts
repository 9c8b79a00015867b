/** Thrown if no answer has come in time. The answer may still come. */
export class TooLate extends Error {}

/** Returns the answer, or throws `TooLate` with the message after the given milliseconds. */
export async function within<Answer>(milliseconds: number, answer: Promise<Answer>, message: string): Promise<Answer> {
  let timer: ReturnType<typeof setTimeout> | undefined;
  const tooLate = new Promise<never>((_, reject) => {
    timer = setTimeout(() => reject(new TooLate(message)), milliseconds);
  });
  try {
    return await Promise.race([answer, tooLate]);
  } finally {
    clearTimeout(timer);
  }
}
