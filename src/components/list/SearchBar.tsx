import { type ReactNode, type RefObject, useRef, useState } from 'react';
import {
  Pressable,
  type StyleProp,
  StyleSheet,
  type TextInput,
  type TextInputProps,
  type TextStyle,
  View,
  type ViewStyle,
} from 'react-native';
import { TextField } from '#/components/input/TextField';
import { searchText } from '#/components/list/searchText';
import { WhiteSpace } from '#/components/page/WhiteSpace';
import { Icon } from '#/components/text/Icon';
import { scaleSize } from '#/components/theme/sizeScale';
import {
  background_color,
  dark_color,
  font_size_h1,
  font_size_h2,
  font_size_h4,
  grey_color,
  light_color,
  lighter_color,
  whitespace,
  whitespace_lg,
} from '#/components/theme/themeTokens';
import { $t } from '#/services/text/intl';

interface FieldProps extends Omit<TextInputProps, 'onChange' | 'style'> {
  /**
   * Receives what to search for after every change. A field with a `value` reports all that is typed. Replaces
   * `onChangeText`.
   */
  onChange?: (text: string) => void;
  /** The clear button reports the empty text too. */
  changeOnClear?: boolean;
  /** "light" is for coloured backgrounds. */
  type?: 'dark' | 'light';
  inputRef?: RefObject<TextInput | null>;
}

const colors = {
  dark: { icon: grey_color, text: dark_color, placeholder: light_color, clear: lighter_color },
  light: { icon: '#fff', text: '#fff', placeholder: 'rgba(255,255,255,0.8)', clear: '#fff' },
};

/** The field without its bar, also used in coloured headers. */
function Search({
  onChangeText,
  onChange = onChangeText,
  changeOnClear = true,
  type = 'dark',
  inputRef,
  ...rest
}: FieldProps) {
  const own = useRef<TextInput>(null);
  const input = inputRef ?? own;
  const [hasText, setHasText] = useState(!!rest.defaultValue);
  const color = colors[type];

  const change = (text: string) => {
    setHasText(text !== '');
    onChange?.(rest.value === undefined ? searchText(text) : text);
  };
  const clear = () => {
    input.current?.clear();
    input.current?.focus();
    setHasText(false);
    if (changeOnClear) onChange?.('');
  };

  return (
    <View style={[styles.field, styles[type]]}>
      <Icon name="search" size={font_size_h1} color={color.icon} />
      <WhiteSpace type="vertical" />
      <TextField
        awaitsWords
        aria-label={rest.placeholder}
        placeholderTextColor={color.placeholder}
        returnKeyType="done"
        clearButtonMode="never"
        {...rest}
        ref={input}
        onChangeText={change}
        style={[styles.input, { color: color.text }]}
      />
      {hasText && (
        <Pressable role="button" aria-label={$t({ defaultMessage: '清除' })} onPress={clear} style={styles.clear}>
          <Icon name="delete" size={font_size_h2} color={color.clear} />
        </Pressable>
      )}
    </View>
  );
}

interface Props extends FieldProps {
  /** Drawn at the right end, usually a `SearchBarFilter`. */
  right?: ReactNode;
  style?: StyleProp<ViewStyle>;
}

/** The search bar above a list. */
export function SearchBar({ right, style, ...field }: Props) {
  return (
    <View style={[styles.strip, style]}>
      <Search {...field} />
      {right}
    </View>
  );
}

SearchBar.Search = Search;

const styles = StyleSheet.create({
  strip: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: whitespace_lg,
    paddingHorizontal: whitespace_lg,
    paddingVertical: whitespace,
    backgroundColor: background_color,
  },
  field: {
    flexDirection: 'row',
    alignItems: 'center',
    height: scaleSize(60),
    borderRadius: scaleSize(30),
    paddingLeft: scaleSize(10),
  },
  dark: { flex: 1, backgroundColor: '#fff' },
  light: { backgroundColor: 'rgba(255,255,255,0.3)' },
  // On a narrow phone a long hint ends in an ellipsis.
  input: {
    flex: 1,
    minWidth: 0,
    height: '100%',
    padding: 0,
    fontSize: font_size_h4,
    outlineWidth: 0,
    textOverflow: 'ellipsis',
  } as TextStyle,
  clear: { width: scaleSize(60), height: scaleSize(60), alignItems: 'center', justifyContent: 'center' },
});
