import type { HeaderAction } from '#/components/header/HeaderOperators';
import { confirm } from '#/components/overlay/ask';
import type { DocumentStore } from '#/documents/documentStore';
import { markStored, renewOpened } from '#/documents/openDocument';
import { type Step, useSteps } from '#/documents/steps';
import { $t } from '#/services/text/intl';

/** Removes a saved document after a question. */
export const removal = <Now, Reply>(
  question: string,
  { isOffered, act, after }: Pick<Required<Step<Now, Reply>>, 'isOffered' | 'act' | 'after'>,
  title?: string,
): Step<Now, Reply> => ({
  text: $t({ defaultMessage: '删除' }),
  isOffered,
  checks: [() => confirm(question, { title })],
  act,
  after,
});

/**
 * Turns steps of an opened document into entries of its menu. A step with an `after` ends the document, so its unsaved
 * changes are dropped without a question. After any other step, and after a failure, the document is read again and
 * keeps what was typed.
 */
export function useMenuSteps<State>(
  document: DocumentStore<State>,
): <Now, Reply>(step: Step<Now, Reply>, now: Now) => HeaderAction | false {
  const take = useSteps(() => void renewOpened(document));
  return <Now, Reply>(step: Step<Now, Reply>, now: Now) => {
    const { after } = step;
    const ending: Step<Now, Reply> = {
      ...step,
      after:
        after &&
        ((doc, reply) => {
          markStored(document);
          after(doc, reply);
        }),
    };
    return step.isOffered(now) && { title: step.text, onPress: () => void take(ending, now) };
  };
}
