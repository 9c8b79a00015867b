import { hasNetwork } from '#/services/http/network';
import { delay } from '#/services/platform/delay';

const PATIENCE = 4000;

/** What a count can do without. Nothing where the back office is out of reach, or takes too long behind thick walls. */
export async function withinReach<Answer>(ask: () => Promise<Answer>): Promise<Answer | undefined> {
  if (!(await hasNetwork())) return undefined;
  const answer = ask().catch((error) => void console.warn(error));
  return Promise.race([answer, delay(PATIENCE).then(() => undefined)]) as Promise<Answer | undefined>;
}
