import { lookOrAsk, noteTry, openTry, sendNoted } from '#/documents/lostReply';
import type { OpenTry } from '#/services/session/openTries';

interface Creation<Made, Reply> {
  /** Names the try on the device. */
  name: string;
  /** Returns the user's own pending applications for the same goods, made around a time. */
  find: (at?: number) => Promise<Made[]>;
  numberOf: (made: Made) => string | number | undefined;
  create: () => Promise<Reply>;
  change: (made: Made) => Promise<Reply>;
}

/** Creates an application for new goods. If an earlier save without a reply has created one, that one is changed. */
export async function createApplication<Made, Reply>(creation: Creation<Made, Reply>): Promise<Reply> {
  const { name, find, numberOf, create, change } = creation;
  const last = openTry<OpenTry & { before?: readonly (string | number | undefined)[] }>(name);
  let made: Made | undefined;
  const look = async ({ at, before = [] }: NonNullable<typeof last>): Promise<boolean> => {
    made = (await find(at)).find((each) => !before.includes(numberOf(each)));
    return !!made;
  };
  if (last && (await lookOrAsk(last, () => look(last)))) {
    const reply = await change(made!);
    noteTry(name, undefined);
    return reply;
  }
  return sendNoted(name, { before: (await find()).map(numberOf) }, create);
}
