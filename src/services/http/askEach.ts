/** Services refuse some of hundreds of simultaneous requests. */
const AT_ONCE = 6;

/** Sends one request for each thing, a few at the same time. The answers are in the order of the things. */
export async function askEach<Thing, Answer>(
  things: readonly Thing[],
  ask: (thing: Thing) => Promise<Answer>,
): Promise<Answer[]> {
  const answers: Answer[] = [];
  for (let next = 0; next < things.length; next += AT_ONCE)
    answers.push(...(await Promise.all(things.slice(next, next + AT_ONCE).map(ask))));
  return answers;
}
