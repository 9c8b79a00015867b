/** No answer has come in time. It may still come. */
export class TooLate extends Error {}

/** The answer, or `TooLate` with this message when it takes longer than so many milliseconds. */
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
