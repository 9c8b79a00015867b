/**
 * Makes calls wait for each other, so that the last call decides what is stored. A failed call doesn't stop the next.
 */
export function inTurn<Sent extends unknown[], Answer>(
  call: (...sent: Sent) => Promise<Answer>,
): (...sent: Sent) => Promise<Answer> {
  let last: Promise<unknown> = Promise.resolve();
  return (...sent) => {
    const answer = last.then(() => call(...sent));
    last = answer.catch(() => {});
    return answer;
  };
}

/** Returns a queue of jobs: each begins when the one before it has ended. */
export const jobQueue = () => inTurn(<Result>(job: () => Promise<Result>): Promise<Result> => job());
