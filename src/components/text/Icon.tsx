import { type ColorValue, type StyleProp, StyleSheet, Text, type TextStyle } from 'react-native';
import { codePoint, type GlyphName, glyphs } from '#/components/text/glyphs';
import iconfont from '#assets/fonts/iconfont.ttf';

/** The fonts that are loaded before the first screen is drawn. */
export const fonts = { iconfont };

const characters = Object.fromEntries(glyphs.map((name) => [name, String.fromCodePoint(codePoint(name))]));

interface Look {
  name: GlyphName;
  /** In points. */
  size?: number;
  color?: ColorValue;
  style?: StyleProp<TextStyle>;
}

/** An icon that can be pressed needs a name for screen readers. */
type Props = Look & ({ onPress?: undefined; 'aria-label'?: string } | { onPress: () => void; 'aria-label': string });

export function Icon({ name, size, color, style, onPress, 'aria-label': label }: Props) {
  return (
    <Text
      role={onPress ? 'button' : label ? 'img' : undefined}
      aria-label={label}
      aria-hidden={!label}
      selectable={false}
      allowFontScaling={false}
      onPress={onPress}
      style={[styles.glyph, { fontSize: size, lineHeight: size, color }, style]}
    >
      {characters[name]}
    </Text>
  );
}

const styles = StyleSheet.create({ glyph: { fontFamily: 'iconfont', fontWeight: 'normal', fontStyle: 'normal' } });
