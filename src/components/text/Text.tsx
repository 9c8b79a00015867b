import type { Ref } from 'react';
import {
  Text as BaseText,
  type TextProps as BaseTextProps,
  Linking,
  Platform,
  StyleSheet,
  type TextStyle,
} from 'react-native';
import {
  error_color,
  font_color_dark,
  font_color_grey,
  font_color_light,
  font_size,
  font_size_h1,
  font_size_h2,
  font_size_h3,
  font_size_h4,
  font_size_sm,
  info_color,
  primary_color,
  warning_color,
} from '#/components/theme/themeTokens';

const platformStyle = Platform.select<object>({
  android: { includeFontPadding: false, fontFamily: 'Roboto' },
  // Long numbers wrap instead of leaving their row. One line height for all scripts keeps Chinese texts and figures
  // on one baseline.
  web: { wordWrap: 'anywhere', lineHeight: '1.4' },
});
const { base } = StyleSheet.create({ base: platformStyle as TextStyle });

const sizes = StyleSheet.create({
  h1: { fontSize: font_size_h1 },
  h2: { fontSize: font_size_h2 },
  h3: { fontSize: font_size_h3 },
  h4: { fontSize: font_size_h4 },
  md: { fontSize: font_size },
  normal: { fontSize: font_size },
  sm: { fontSize: font_size_sm },
  inherit: {},
});

const colors = StyleSheet.create({
  dark: { color: font_color_dark },
  grey: { color: font_color_grey },
  primary: { color: primary_color },
  light: { color: font_color_light },
  error: { color: error_color },
  warning: { color: warning_color },
  info: { color: info_color },
  inherit: {},
});

export type TextSize = keyof typeof sizes | number;
/** A name of the theme or any colour. */
export type TextColor = keyof typeof colors | (string & {});

const sizeStyle = (size: TextSize) => (typeof size === 'number' ? { fontSize: size } : sizes[size]);
const colorStyle = (color: TextColor) => (color in colors ? colors[color as keyof typeof colors] : { color });

export interface TextProps extends BaseTextProps {
  ref?: Ref<BaseText>;
  size?: TextSize;
  color?: TextColor;
  fontWeight?: TextStyle['fontWeight'];
  lineHeight?: number;
  /** A telephone number that a press dials. */
  tel?: string;
}

const dial = (tel: string) => Linking.openURL(`tel:${tel}`).catch((error) => console.log(error));

function DefaultText({
  size = 'inherit',
  color = 'inherit',
  fontWeight,
  lineHeight,
  tel,
  style,
  onPress = tel ? () => dial(tel) : undefined,
  role = onPress && 'button',
  ...rest
}: TextProps) {
  return (
    <BaseText
      {...rest}
      role={role}
      onPress={onPress}
      style={[
        base,
        fontWeight && { fontWeight },
        lineHeight ? { lineHeight } : undefined,
        sizeStyle(size),
        colorStyle(color),
        style,
      ]}
    />
  );
}

export { DefaultText as Text };
