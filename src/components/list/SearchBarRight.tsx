import { cloneElement, type ReactElement } from 'react';
import { type ColorValue, StyleSheet, View } from 'react-native';
import { PressArea } from '#/components/button/PressArea';
import type { GlyphName } from '#/components/text/glyphs';
import { Icon } from '#/components/text/Icon';
import { scaleSize } from '#/components/theme/sizeScale';
import { font_color_grey, font_size_h1 } from '#/components/theme/themeTokens';

interface Props {
  onPress?: () => void;
  iconName?: GlyphName;
  /** Another icon. It receives the default size and colour. */
  children?: ReactElement<{ size?: number; color?: ColorValue }>;
  'aria-label': string;
}

const look = { size: font_size_h1, color: font_color_grey };

/** A small button at the right end of a search bar. */
export const SearchBarRight = ({ onPress, iconName, children, 'aria-label': label }: Props) => (
  <View style={styles.box}>
    <PressArea aria-label={label} onPress={onPress}>
      {iconName ? <Icon name={iconName} {...look} /> : children && cloneElement(children, look)}
    </PressArea>
  </View>
);

const BOX = scaleSize(32);

const styles = StyleSheet.create({ box: { width: BOX, height: BOX, alignItems: 'center', justifyContent: 'center' } });
