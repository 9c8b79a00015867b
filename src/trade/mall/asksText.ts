import { askText } from '#/components/overlay/ask';
import type { DocumentCheck } from '#/documents/savedKind';

/** A check that asks for a text, which the step goes on with as its `answer`. */
export const asksText =
  <Now extends { answer?: string }>(
    title: () => string,
    options: (now: Now) => Parameters<typeof askText>[1],
  ): DocumentCheck<Now, void> =>
  async (now) => {
    const answer = await askText(title(), options(now));
    return answer !== undefined && { doc: { ...now, answer }, next: 'goOn' };
  };
