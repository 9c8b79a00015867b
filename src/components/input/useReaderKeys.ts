import type { TextInputProps } from 'react-native';

/** A computer hears readers before its fields do, and iPhones have none that type. */
export const useReaderKeys = (_field: TextInputProps, _isQuantity: boolean): TextInputProps => ({});
