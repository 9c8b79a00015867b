import type { TextInputProps } from 'react-native';

type Handlers = Pick<TextInputProps, 'onChangeText' | 'onSubmitEditing' | 'onBlur'>;

/** A computer hears readers before its fields do, and iPhones have none that type. */
export const useReaderKeys = (field: TextInputProps, _isQuantity: boolean): Handlers => field;
