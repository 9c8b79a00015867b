import { inGroupsOf } from '#/services/platform/inGroupsOf';

/** Services refuse some of hundreds of simultaneous requests. */
const AT_ONCE = 6;

/** Sends one request for each thing, a few at the same time. The answers are in the order of the things. */
export async function askEach<Thing, Answer>(
  things: readonly Thing[],
  ask: (thing: Thing) => Promise<Answer>,
): Promise<Answer[]> {
  const answers: Answer[] = [];
  for (const some of inGroupsOf(AT_ONCE, things)) answers.push(...(await Promise.all(some.map(ask))));
  return answers;
}
