import { type Ref, useLayoutEffect, useRef } from 'react';
import { Platform, TextInput, type TextInputProps } from 'react-native';
import { useComposition } from '#/components/input/useComposition';
import { useReaderKeys } from '#/components/input/useReaderKeys';
import { plainCode } from '#/components/text/numberText';

/**
 * Selects the text of a field that has just got the focus, which browsers only allow a moment later. If a key is
 * faster, its letter still replaces the whole text and isn't selected.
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

interface Props extends TextInputProps {
  ref?: Ref<TextInput>;
  /** Barcodes don't belong in this field. */
  isQuantity?: boolean;
  /** Full-width digits and letters are converted, as in fields with a keyboard of digits. */
  isCode?: boolean;
  /** Reports a Chinese word when it is chosen, not its sound before. For texts that are searched for or corrected. */
  awaitsWords?: boolean;
}

const DIGITS = /^(numeric|(number|phone)-pad)$/;

/** Marks the field for barcode readers in the browser. */
const QUANTITY = { dataSet: { quantity: true } } as object;

/** Browsers pass a press in a field on to the row or card around it, which would open during typing. */
const OWN_PRESS =
  Platform.OS === 'web' && ({ onClick: (press: { stopPropagation: () => void }) => press.stopPropagation() } as object);

/** A text field. */
export function TextField({
  selectTextOnFocus,
  isQuantity = false,
  isCode = false,
  awaitsWords = false,
  onFocus,
  onChange,
  ...given
}: Props) {
  const isPlain = isCode || (!isQuantity && DIGITS.test(given.keyboardType ?? ''));
  const { field, note } = useComposition(given, isQuantity || isPlain || awaitsWords, isPlain ? plainCode : undefined);
  const rest = { ...given, ...field };
  /** The field that selects its text, from getting the focus until something is typed. */
  const untouched = useRef<HTMLInputElement>(undefined);
  // A scale may change the text meanwhile. Browsers then put the caret at its end, where the next digit would be added.
  useLayoutEffect(() => {
    if (untouched.current && untouched.current === document.activeElement) untouched.current.select();
  }, [rest.value]);

  const watched = useReaderKeys({ ...rest, selectTextOnFocus }, isQuantity);
  return (
    <TextInput
      {...rest}
      {...watched}
      {...(isQuantity && QUANTITY)}
      {...(rest.editable !== false && OWN_PRESS)}
      selectTextOnFocus={selectTextOnFocus && Platform.OS !== 'web'}
      onFocus={(event) => {
        if (selectTextOnFocus && Platform.OS === 'web') {
          untouched.current = event.target as unknown as HTMLInputElement;
          selectSoon(untouched.current);
        }
        onFocus?.(event);
      }}
      onChange={(event) => {
        watched.onChange?.(event);
        untouched.current = undefined;
        note(event);
        onChange?.(event);
      }}
    />
  );
}
