import { createInputItem } from '#/components/createInputItem';
import { ModalTextInput } from '#/components/ModalTextInput';

/** A row whose text is entered in a dialog, for the small screens of handheld terminals. */
export const ModalTextInputItem = createInputItem(ModalTextInput);
