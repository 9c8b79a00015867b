import { type StyleProp, StyleSheet, type TextInputProps, View, type ViewStyle } from 'react-native';
import { Touchable } from '#/components/button/Touchable';
import { TextField } from '#/components/input/TextField';
import { Text } from '#/components/text/Text';
import { scaleSize } from '#/components/theme/sizeScale';
import {
  dark_color,
  font_size_h3,
  light_color,
  primary_color,
  whitespace,
  whitespace_lg,
} from '#/components/theme/themeTokens';
import { $t } from '#/services/text/intl';

const LONGEST = 125;

/** Moves the cursor to the end of the text. Browsers put it at the beginning. */
const writeOn = ({ target }: { target: unknown }) =>
  (target as Partial<HTMLTextAreaElement>).setSelectionRange?.(LONGEST, LONGEST);

interface Props extends Omit<TextInputProps, 'style'> {
  /** Called when the button is pressed. */
  onConfirm: () => void;
  style?: StyleProp<ViewStyle>;
}

/** A field for a few lines of text with its button beside it. */
export const InputBar = ({ onConfirm, style, ...rest }: Props) => (
  <View style={[styles.bar, style]}>
    <View style={styles.box}>
      <TextField
        aria-label={rest.placeholder}
        multiline
        maxLength={LONGEST}
        placeholderTextColor={light_color}
        underlineColorAndroid="transparent"
        onFocus={writeOn}
        {...rest}
        style={styles.field}
      />
    </View>
    <Touchable onPress={onConfirm} style={styles.button}>
      <Text size="h3" color="#fff">
        {$t({ defaultMessage: '确定' })}
      </Text>
    </Touchable>
  </View>
);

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
});
