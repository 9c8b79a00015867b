import { useState } from 'react';
import {
  Pressable,
  type StyleProp,
  StyleSheet,
  TextInput,
  type TextInputProps,
  View,
  type ViewStyle,
} from 'react-native';
import { scaleSize } from '#/components/sizeScale';
import { Text } from '#/components/Text';
import {
  dark_color,
  font_size_h3,
  light_color,
  primary_color,
  whitespace,
  whitespace_lg,
} from '#/components/themeTokens';
import { $t } from '#/services/intl';

interface Props extends Omit<TextInputProps, 'style' | 'value' | 'onChangeText'> {
  /** Answers whether the text was taken, where that can fail. */
  onSubmit: (text: string) => unknown;
  style?: StyleProp<ViewStyle>;
}

/** A bar for a reply or a note. */
export function FooterInput({ onSubmit, style, ...rest }: Props) {
  const [text, setText] = useState('');
  const submit = async () => {
    if (!text) return;
    setText('');
    // What was not sent comes back, before whatever was typed meanwhile.
    if ((await onSubmit(text)) === false) setText((typed) => (typed ? `${text}\n${typed}` : text));
  };
  return (
    <View style={[styles.bar, style]}>
      <View style={styles.box}>
        <TextInput
          aria-label={rest.placeholder}
          multiline
          maxLength={125}
          placeholderTextColor={light_color}
          underlineColorAndroid="transparent"
          {...rest}
          value={text}
          onChangeText={setText}
          style={styles.field}
        />
      </View>
      <Pressable role="button" onPress={submit} style={({ pressed }) => [styles.button, pressed && styles.pressed]}>
        <Text size="h3" color="#fff">
          {$t({ defaultMessage: '确定' })}
        </Text>
      </Pressable>
    </View>
  );
}

const HEIGHT = scaleSize(74);

const styles = StyleSheet.create({
  bar: {
    flexDirection: 'row',
    alignItems: 'flex-start',
    gap: whitespace,
    paddingVertical: whitespace,
    paddingHorizontal: whitespace_lg,
    backgroundColor: '#fff',
  },
  box: {
    flex: 1,
    minHeight: HEIGHT,
    justifyContent: 'center',
    borderRadius: HEIGHT / 2,
    paddingHorizontal: whitespace_lg,
    backgroundColor: '#F4F4F4',
  },
  field: {
    // Grows with its lines in a browser, as it does on a phone.
    ...({ fieldSizing: 'content' } as object),
    maxHeight: scaleSize(220),
    paddingVertical: scaleSize(12),
    fontSize: font_size_h3,
    color: dark_color,
    outlineWidth: 0,
  },
  button: {
    width: scaleSize(110),
    height: HEIGHT,
    borderRadius: HEIGHT / 2,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: primary_color,
  },
  pressed: { opacity: 0.8 },
});
