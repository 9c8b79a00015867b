/** The answer, or an error with this message when it takes longer than so many milliseconds. */
export async function within<Answer>(milliseconds: number, answer: Promise<Answer>, message: string): Promise<Answer> {
  let timer: ReturnType<typeof setTimeout> | undefined;
  const tooLate = new Promise<never>((_, reject) => {
    timer = setTimeout(() => reject(new Error(message)), milliseconds);
  });
  try {
    return await Promise.race([answer, tooLate]);
  } finally {
    clearTimeout(timer);
  }
}
