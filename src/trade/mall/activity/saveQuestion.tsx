import { type Booked, confirmKnowing } from '#/documents/auditQuestion';
import { $t } from '#/services/text/intl';

/** Asks before saving something that buyers see at once, with the effects of the save. */
export const saveQuestion = (verb: string, noun: string, known: Booked): Promise<boolean> =>
  confirmKnowing($t({ defaultMessage: '请确认是否{verb}?' }, { verb }), known, {
    title: $t({ defaultMessage: '{verb}{noun}' }, { verb, noun }),
  });
