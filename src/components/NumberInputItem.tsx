import { createInputItem } from '#/components/createInputItem';
import { NumberInput } from '#/components/NumberInput';

export const NumberInputItem = createInputItem(NumberInput);
