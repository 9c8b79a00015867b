import type { TextInputProps } from 'react-native';

/** Browsers on computers detect readers before fields get the keys, and readers for iPhones don't type. */
export const useReaderKeys = (_field: TextInputProps, _isQuantity: boolean): TextInputProps => ({});
