import { createInputItem } from '#/components/createInputItem';
import { ModalNumberInput } from '#/components/ModalNumberInput';

/** A row whose number is entered in a dialog, for the small screens of handheld terminals. */
export const ModalInputItem = createInputItem(ModalNumberInput);
