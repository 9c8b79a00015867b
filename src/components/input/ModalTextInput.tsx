import { type ModalFieldProps, ModalInputMixin } from '#/components/input/ModalInputMixin';
import { TextField } from '#/components/input/TextField';
import { plainCode } from '#/components/text/numberText';
import { $t } from '#/services/text/intl';

const Field = ({ value, onChangeText, ...rest }: ModalFieldProps<string>) => (
  <TextField {...rest} awaitsWords value={String(value ?? '')} onChangeText={(code) => onChangeText(plainCode(code))} />
);

/** A barcode that is changed in a dialog. */
export const ModalTextInput = ModalInputMixin<string>(Field, {
  modalTitle: () => $t({ defaultMessage: '输入条码' }),
  emptied: '',
});
