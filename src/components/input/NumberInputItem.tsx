import { createInputItem } from '#/components/input/createInputItem';
import { NumberInput } from '#/components/input/NumberInput';

export const NumberInputItem = createInputItem(NumberInput);
