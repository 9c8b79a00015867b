import { createInputItem } from '#/components/input/createInputItem';
import { TextField } from '#/components/input/TextField';

export const TextInputItem = createInputItem(TextField);
export { TextInputItem as InputItem };
