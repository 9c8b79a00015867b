import { Modal } from '#/components/overlay/Modal';
import { messageOf } from '#/services/http/reply';

/** Says in a dialog why something has failed: `useLoad(bankFind, [], { onError: tellFailure })`. */
export const tellFailure = (error: unknown): void => Modal.error(messageOf(error));
