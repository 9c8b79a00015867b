import { type ReactNode, type Ref, useState } from 'react';
import { Pressable, StyleSheet, type TextInput, type TextInputProps, View } from 'react-native';
import { TextField } from '#/components/input/TextField';
import { Icon } from '#/components/text/Icon';
import { scaleSize } from '#/components/theme/sizeScale';
import {
  background_color,
  border_radius,
  dark_color,
  font_color_lighter,
  font_size_h1,
  light_color,
  primary_color,
} from '#/components/theme/themeTokens';
import { $t } from '#/services/text/intl';

interface Props extends Omit<TextInputProps, 'value' | 'onChangeText'> {
  /** The field's accessible name and its placeholder. */
  label: string;
  value: string;
  onChangeText: (text: string) => void;
  inputRef?: Ref<TextInput>;
  /** Shown at the right end, after the button that empties the field. */
  children?: ReactNode;
}

/** The grey input field of the launch forms. */
export function EntryField({ label, value, onChangeText, inputRef, children, editable = true, ...input }: Props) {
  const [focused, setFocused] = useState(false);
  return (
    <View style={[entryStyles.box, focused && styles.focused]}>
      <TextField
        ref={inputRef}
        style={styles.input}
        value={value}
        onChangeText={onChangeText}
        onFocus={() => setFocused(true)}
        onBlur={() => setFocused(false)}
        editable={editable}
        placeholder={label}
        aria-label={label}
        placeholderTextColor={font_color_lighter}
        selectTextOnFocus
        returnKeyType="done"
        autoCapitalize="none"
        autoCorrect={false}
        {...input}
      />
      {value !== '' && editable && (
        <Pressable
          style={styles.clear}
          role="button"
          aria-label={$t({ defaultMessage: '清空{field}' }, { field: label })}
          tabIndex={-1}
          onPress={() => onChangeText('')}
        >
          <Icon name="delete" size={scaleSize(32)} color={light_color} />
        </Pressable>
      )}
      {children}
    </View>
  );
}

export const entryStyles = StyleSheet.create({
  box: {
    flexDirection: 'row',
    alignItems: 'center',
    height: scaleSize(96),
    borderRadius: border_radius,
    borderWidth: 1,
    borderColor: 'transparent',
    backgroundColor: background_color,
  },
});

const styles = StyleSheet.create({
  focused: { borderColor: primary_color },
  input: {
    flex: 1,
    minWidth: 0,
    height: '100%',
    paddingVertical: 0,
    paddingHorizontal: scaleSize(30),
    fontSize: font_size_h1,
    color: dark_color,
    // The box shows the focus.
    outlineStyle: 'solid',
    outlineWidth: 0,
  },
  clear: { height: '100%', justifyContent: 'center', paddingHorizontal: scaleSize(20) },
});
