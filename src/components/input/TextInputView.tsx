import { memo, useRef, useState } from 'react';
import {
  Pressable,
  type StyleProp,
  StyleSheet,
  type TextInput,
  type TextInputProps,
  View,
  type ViewStyle,
} from 'react-native';
import { TextField } from '#/components/input/TextField';
import { Text } from '#/components/text/Text';
import { dark_color, font_size } from '#/components/theme/themeTokens';

interface Props extends Omit<TextInputProps, 'style'> {
  /** The style of the box that holds the field. */
  style?: StyleProp<ViewStyle>;
}

/**
 * A text field that looks like plain text until it is touched, and reports its text when it loses the focus. @public
 */
export const TextInputView = memo(function TextInputView({
  value = '',
  placeholder,
  style,
  onChangeText,
  onFocus,
  ...rest
}: Props) {
  const field = useRef<TextInput>(null);
  const [held, setHeld] = useState(value);
  const [editing, setEditing] = useState(false);

  return (
    <View style={style}>
      <TextField
        aria-label={placeholder}
        clearButtonMode="while-editing"
        submitBehavior="blurAndSubmit"
        {...rest}
        ref={field}
        style={styles.field}
        value={editing ? held : value}
        onChangeText={setHeld}
        onFocus={(event) => {
          // Also runs when the field gets the focus by the keyboard.
          setHeld(value);
          setEditing(true);
          onFocus?.(event);
        }}
        onBlur={() => {
          setEditing(false);
          onChangeText?.(held);
        }}
      />
      {!editing && (
        <Pressable aria-hidden style={[StyleSheet.absoluteFill, styles.cover]} onPress={() => field.current?.focus()}>
          {value ? <Text>{value}</Text> : <Text color="light">{placeholder}</Text>}
        </Pressable>
      )}
    </View>
  );
});

const styles = StyleSheet.create({
  field: { width: '100%', padding: 0, fontSize: font_size, color: dark_color, outlineWidth: 0 },
  cover: { backgroundColor: '#fff', justifyContent: 'center' },
});
