import { createInputItem } from '#/components/input/createInputItem';
import { ModalTextInput } from '#/components/input/ModalTextInput';

/** A row whose text is entered in a dialog, for the small screens of handheld terminals. @public */
export const ModalTextInputItem = createInputItem(ModalTextInput);
