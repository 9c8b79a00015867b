import { type ModalFieldProps, ModalInputMixin } from '#/components/input/ModalInputMixin';
import { NumberInput } from '#/components/input/NumberInput';
import type { NumberRules } from '#/components/text/numberText';
import { $t } from '#/services/text/intl';

/** Reports an emptied field as the empty text, not as 0. */
const Field = ({ value, onChangeText, precision = 3, ...rest }: ModalFieldProps<number> & NumberRules) => (
  <NumberInput
    {...rest}
    nullable
    precision={precision}
    value={value}
    onChangeText={(typed) => onChangeText(typed ?? '')}
  />
);

/** A quantity that is changed in a dialog. */
export const ModalNumberInput = ModalInputMixin<number, NumberRules>(Field, {
  modalTitle: () => $t({ defaultMessage: '输入数量' }),
  emptied: 0,
});
