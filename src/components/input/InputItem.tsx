import { TextInput } from 'react-native';
import { createInputItem } from '#/components/input/createInputItem';

export const TextInputItem = createInputItem(TextInput);
export { TextInputItem as InputItem };
