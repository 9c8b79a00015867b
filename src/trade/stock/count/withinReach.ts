import { hasNetwork } from '#/services/http/network';
import { delay } from '#/services/platform/delay';

const PATIENCE = 4000;

/** Returns data that a count can do without, or undefined if there is no network or the reply takes too long. */
export async function withinReach<Answer>(ask: () => Promise<Answer>): Promise<Answer | undefined> {
  if (!(await hasNetwork())) return undefined;
  const answer = ask().catch((error) => void console.warn(error));
  return Promise.race([answer, delay(PATIENCE).then(() => undefined)]) as Promise<Answer | undefined>;
}
