import { type ModalFieldProps, ModalInputMixin } from '#/components/input/ModalInputMixin';
import { TextField } from '#/components/input/TextField';
import { $t } from '#/services/text/intl';

const Field = ({ value, ...rest }: ModalFieldProps<string>) => (
  <TextField isCode {...rest} value={String(value ?? '')} />
);

/** A barcode that is changed in a dialog. */
export const ModalTextInput = ModalInputMixin<string>(Field, {
  modalTitle: () => $t({ defaultMessage: '输入条码' }),
  emptied: '',
});
