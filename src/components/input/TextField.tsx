import type { Ref } from 'react';
import { Platform, TextInput, type TextInputProps } from 'react-native';

/**
 * Selects the text of a field that has just got the focus. Browsers take that a moment later only. A key that is faster
 * still replaces the whole text, and its own letter isn't selected afterwards.
 */
function selectSoon(input: HTMLInputElement): void {
  const select = () => {
    clearTimeout(later);
    input.removeEventListener('keydown', select, true);
    if (document.activeElement === input) input.select();
  };
  const later = setTimeout(select);
  input.addEventListener('keydown', select, true);
}

/** The field in which a text is typed. */
export const TextField = ({ selectTextOnFocus, onFocus, ...rest }: TextInputProps & { ref?: Ref<TextInput> }) => (
  <TextInput
    {...rest}
    selectTextOnFocus={selectTextOnFocus && Platform.OS !== 'web'}
    onFocus={(event) => {
      if (selectTextOnFocus && Platform.OS === 'web') selectSoon(event.target as unknown as HTMLInputElement);
      onFocus?.(event);
    }}
  />
);
