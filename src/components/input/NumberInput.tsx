import { type Ref, useRef, useState } from 'react';
import { Platform, type TextInput, type TextInputProps } from 'react-native';
import { TextField } from '#/components/input/TextField';
import {
  type FieldNumber,
  follow,
  type NumberRules,
  type Typing,
  typedValue,
  typeOver,
  writeNumber,
} from '#/components/text/numberText';
import { light_color } from '#/components/theme/themeTokens';

type Reports =
  | {
      nullable?: false;
      /** An emptied field reports 0. */
      onChangeText?: (value: number) => void;
    }
  | {
      /** The field may be left empty. */
      nullable: boolean;
      /** An emptied field reports `null`, or 0 when it is not `nullable`. */
      onChangeText?: (value: number | null) => void;
    };

export type NumberInputProps = Omit<TextInputProps, 'value' | 'defaultValue' | 'onChangeText'> &
  NumberRules &
  Reports & {
    /** A value with more decimals than `precision` is shown rounded. Only typing reports a change. */
    value?: FieldNumber;
    defaultValue?: FieldNumber;
    inputRef?: Ref<Pick<TextInput, 'focus' | 'blur' | 'isFocused'>>;
  };

/** iOS has no number pad with a minus sign. */
const keyboard = ({ precision, enableNegative }: NumberRules): TextInputProps['keyboardType'] => {
  if (enableNegative !== false && Platform.OS !== 'web') {
    return Platform.OS === 'ios' ? 'numbers-and-punctuation' : 'numeric';
  }
  return precision === 0 ? 'number-pad' : 'decimal-pad';
};

/** Restores the caret: browsers move it to the end when the text is changed by code. */
function keepCaret(raw: string): void {
  if (Platform.OS !== 'web') return;
  const input = document.activeElement;
  if (!(input instanceof HTMLInputElement)) return;
  const behind = raw.length - (input.selectionStart ?? raw.length);
  queueMicrotask(() => {
    const caret = Math.max(input.value.length - behind, 0);
    input.setSelectionRange(caret, caret);
  });
}

/** A field for numbers. It shows the text as typed ("1.", "0.0", "-") until it loses the focus. */
export function NumberInput(props: NumberInputProps) {
  const { value, defaultValue, onChangeText, precision, enableNegative, nullable, inputRef, onBlur, ...rest } = props;
  const { onSelectionChange, ...field } = rest;
  const owned = 'value' in props;
  const held = owned ? value : defaultValue;

  const [typing, setTyping] = useState<Typing>();
  const current = typing && follow(typing, held, precision);
  if (current !== typing) setTyping(current);
  const text = current ? current.text : writeNumber(held, precision);

  const selection = useRef<{ start: number; end: number }>(undefined);

  const type = (raw: string) => {
    // A second press puts the caret in front of a 0. Nobody means 20 who types a 2 there.
    const isBeforeZero = text === '0' && /^[1-9]0$/.test(raw) && selection.current?.end === 0;
    const next = typeOver(text, isBeforeZero ? raw.charAt(0) : raw, { precision, enableNegative });
    if (next !== raw && !isBeforeZero) keepCaret(raw);
    if (next === text) return;
    const typed = { text: next, held, before: current ? current.before : held, fresh: true };
    setTyping(typed);
    const number = typedValue(typed, precision);
    if (nullable) onChangeText?.(number ?? (null as never));
    else onChangeText?.(number ?? 0);
  };

  return (
    <TextField
      isQuantity
      keyboardType={keyboard({ precision, enableNegative })}
      placeholderTextColor={light_color}
      {...field}
      ref={inputRef as Ref<TextInput>}
      value={text}
      onChangeText={type}
      onSelectionChange={(event) => {
        selection.current = event.nativeEvent.selection;
        onSelectionChange?.(event);
      }}
      onBlur={(event) => {
        if (owned) setTyping(undefined);
        onBlur?.(event);
      }}
    />
  );
}
