import { hasNetwork } from '#/services/http/network';
import { isUnanswered } from '#/services/http/reply';
import { delay } from '#/services/platform/delay';

const PATIENCE = 4000;

/**
 * Returns data that a count without a network has to do without, or undefined if there is no network or the reply takes
 * too long. Throws refusals.
 */
export async function withinReach<Answer>(ask: () => Promise<Answer>): Promise<Answer | undefined> {
  if (!(await hasNetwork())) return undefined;
  const answer = ask().catch((error) => {
    if (!isUnanswered(error)) throw error;
  });
  return Promise.race([answer, delay(PATIENCE).then(() => undefined)]) as Promise<Answer | undefined>;
}
