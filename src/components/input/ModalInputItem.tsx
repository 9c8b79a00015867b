import { createInputItem } from '#/components/input/createInputItem';
import { ModalNumberInput } from '#/components/input/ModalNumberInput';

/** A row whose number is entered in a dialog, for the small screens of handheld terminals. @public */
export const ModalInputItem = createInputItem(ModalNumberInput);
