import { TextInput } from 'react-native';
import { type ModalFieldProps, ModalInputMixin } from '#/components/input/ModalInputMixin';
import { $t } from '#/services/text/intl';

const Field = ({ value, ...rest }: ModalFieldProps<string>) => <TextInput {...rest} value={String(value ?? '')} />;

/** A barcode that is changed in a dialog. */
export const ModalTextInput = ModalInputMixin<string>(Field, {
  modalTitle: () => $t({ defaultMessage: '输入条码' }),
  emptied: '',
});
