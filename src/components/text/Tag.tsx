import { type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native';
import { Text } from '#/components/text/Text';
import { scaleFont, scaleSize } from '#/components/theme/sizeScale';
import { dark_primary_color } from '#/components/theme/themeTokens';

const fills: Record<string, string> = { primary: '#C2EED9', warning: '#FED068', alert: '#F7D6D8', gift: '#FA8B1E' };
const colors: Record<string, string> = { primary: dark_primary_color, warning: 'dark', alert: '#D80F21', gift: '#fff' };

interface Props {
  children: string;
  /** "primary", "warning", "alert" or "gift". Other types have no colour. */
  type?: string;
  /** The side with a margin. */
  space?: 'left' | 'right';
  style?: StyleProp<ViewStyle>;
}

/** A small pill beside a title. */
export function Tag({ children, type = '', space, style }: Props) {
  const fill = fills[type];
  return (
    <View
      style={[
        styles.tag,
        fill ? { backgroundColor: fill, borderColor: fill } : undefined,
        space && styles[space],
        style,
      ]}
    >
      <Text size={scaleFont(20)} color={colors[type]} numberOfLines={1}>
        {children}
      </Text>
    </View>
  );
}

const styles = StyleSheet.create({
  tag: {
    height: scaleSize(30),
    justifyContent: 'center',
    paddingHorizontal: scaleSize(12),
    borderRadius: scaleSize(15),
    borderWidth: StyleSheet.hairlineWidth,
    borderColor: 'transparent',
  },
  left: { marginLeft: scaleSize(10) },
  right: { marginRight: scaleSize(10) },
});
