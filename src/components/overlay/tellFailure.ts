import { Modal } from '#/components/overlay/Modal';
import { messageOf } from '#/services/http/reply';
import { $t } from '#/services/text/intl';

/** Says in a dialog why something has failed: `useLoad(bankFind, [], { onError: tellFailure })`. */
export const tellFailure = (error: unknown): void => void Modal.error($t({ defaultMessage: '提示' }), messageOf(error));
