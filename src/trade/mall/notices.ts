import { notice } from '#/components/overlay/ask';
import { draftOf } from '#/documents/documentStore';
import type { Check } from '#/documents/saveDocument';
import { zorvaneInfoConfirmSlice } from '#/trade/mall/mallDrafts';

type Notice = keyof typeof zorvaneInfoConfirmSlice.initialState;

/** A check that tells something before a step, until the user doesn't want to hear it again. */
export const tells =
  <Now>(name: Notice, applies: (now: Now) => boolean, text: () => string): Check<Now, void> =>
  async (now) => {
    const silenced = draftOf(zorvaneInfoConfirmSlice);
    if (!applies(now) || silenced.get()[name]) return true;
    const answer = await notice(text());
    if (answer === 'never') silenced.set({ ...silenced.get(), [name]: true });
    return !!answer;
  };
