import { Modal } from '#/components/overlay/Modal';
import { messageOf, RequestError } from '#/services/http/reply';
import { $t } from '#/services/text/intl';

/** Requests that have failed since the last dialog was answered. Those that fail together show one dialog. */
const missing = new Set<() => unknown>();

const answer = (reads: boolean) => () => {
  const all = [...missing];
  missing.clear();
  if (reads) for (const read of all) void read();
};

/**
 * Shows in a dialog why something has failed: `useLoad(bankFind, [], { onError: tellFailure })`. The dialog also offers
 * to repeat the request, as the row that lacks the data has no button for it.
 */
export function tellFailure(error: unknown, readAgain?: () => unknown): void {
  if (readAgain && error instanceof RequestError) {
    missing.add(readAgain);
    const actions = [
      { text: $t({ defaultMessage: '确定' }), onPress: answer(false) },
      { text: $t({ defaultMessage: '重试' }), onPress: answer(true) },
    ];
    Modal.alert($t({ defaultMessage: '提示' }), messageOf(error), actions, 'error');
  } else Modal.error(messageOf(error));
}
