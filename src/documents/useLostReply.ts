import { useEffect, useEffectEvent, useRef } from 'react';
import { confirm } from '#/components/overlay/ask';
import { isUnanswered } from '#/documents/saveDocument';
import { Subject } from '#/services/platform/runtime';
import { $t } from '#/services/text/intl';

/** Tells open lists that a record may have been saved or changed, though no reply has come. */
export const unsureSaves = Subject();

/** For lists where such a record would stand: the user is sent there to look. */
export function useUnsureSaves(reload: () => void): void {
  const load = useEffectEvent(reload);
  useEffect(() => {
    const subscription = unsureSaves.subscribe({ next: () => load() });
    return () => subscription.unsubscribe();
  }, []);
}

/**
 * For new records that have no request id. After a save without a reply the next one might make a second record, so
 * the user is asked first.
 */
export function useLostReply() {
  const isLost = useRef(false);
  return {
    async watch<Answer>(save: Promise<Answer>): Promise<Answer> {
      try {
        const answer = await save;
        isLost.current = false;
        return answer;
      } catch (error) {
        isLost.current = isUnanswered(error);
        if (isLost.current) unsureSaves.next();
        throw error;
      }
    },
    /** Whether the last save may have been carried out. */
    isUnsure: (): boolean => isLost.current,
    maySaveAgain: async (): Promise<boolean> =>
      !isLost.current ||
      confirm($t({ defaultMessage: '上次保存未收到回复，可能已经保存，请先在列表中查看。是否继续保存？' })),
  };
}
