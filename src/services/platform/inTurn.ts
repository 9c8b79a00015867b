/** Calls wait for each other, so that what was asked last is what stays. One that fails doesn't stop the others. */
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
