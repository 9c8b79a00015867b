import { type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native';
import { Text, type TextColor } from '#/components/text/Text';
import { scaleFont, scaleSize } from '#/components/theme/sizeScale';
import { dark_primary_color, primary_color, whitespace_sm } from '#/components/theme/themeTokens';

interface Props {
  number: string;
  textColor?: TextColor;
  style?: StyleProp<ViewStyle>;
}

export function LotNumber({ number, textColor = dark_primary_color, style }: Props) {
  return (
    <View style={[styles.pill, style]}>
      <Text size={SIZE} color={textColor} numberOfLines={1}>
        {number}
      </Text>
    </View>
  );
}

const SIZE = scaleFont(20);

const styles = StyleSheet.create({
  pill: {
    height: scaleSize(26),
    flexShrink: 1,
    justifyContent: 'center',
    paddingHorizontal: whitespace_sm,
    borderRadius: scaleSize(13),
    borderWidth: StyleSheet.hairlineWidth,
    borderColor: primary_color,
    backgroundColor: '#C2EED9',
  },
});
