import type { ReactNode } from 'react';
import { Pressable, type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native';
import { asText } from '#/components/text/asText';
import { Text } from '#/components/text/Text';
import { scaleSize } from '#/components/theme/sizeScale';
import { lighter_color, whitespace, whitespace_lg } from '#/components/theme/themeTokens';
import { $t } from '#/services/text/intl';

interface Props {
  title: string;
  extra?: ReactNode;
  children?: ReactNode;
  onPress?: () => void;
  containerStyle?: StyleProp<ViewStyle>;
}

/** A low form row for the screens of handhelds, which show many fields at once. */
export const CompactListItem = ({ title, extra, children, onPress, containerStyle }: Props) => {
  const row = (
    <View style={[styles.row, containerStyle]}>
      <View style={styles.title}>
        <Text size="h3" color="grey" style={styles.right}>
          {$t({ defaultMessage: '{label}：' }, { label: title })}
        </Text>
      </View>
      {children !== undefined && (
        <View style={[styles.box, styles.body, typeof children === 'string' && styles.text]}>
          {asText(children, { size: 'h3', color: 'dark', style: styles.right })}
        </View>
      )}
      {extra !== undefined && (
        <View style={[styles.box, styles.extra]}>
          {asText(extra, { size: 'h3', color: 'dark', style: styles.right })}
        </View>
      )}
    </View>
  );
  // A row with a field is not a button: a disabled button would disable the field for screen readers.
  return onPress ? (
    <Pressable role="button" onPress={onPress} style={styles.area}>
      {row}
    </Pressable>
  ) : (
    <View style={styles.area}>{row}</View>
  );
};

const HEIGHT = scaleSize(72);

const styles = StyleSheet.create({
  area: { paddingLeft: whitespace_lg },
  row: {
    minHeight: HEIGHT,
    flexDirection: 'row',
    alignItems: 'center',
    marginVertical: scaleSize(5),
    paddingRight: whitespace_lg,
  },
  title: { width: scaleSize(160) },
  right: { textAlign: 'right' },
  box: {
    height: HEIGHT,
    justifyContent: 'center',
    marginLeft: whitespace / 2,
    borderWidth: StyleSheet.hairlineWidth,
    borderColor: lighter_color,
    backgroundColor: '#fff',
  },
  body: { flexGrow: 3, flexShrink: 0, flexBasis: 0 },
  // Long texts wrap.
  text: { height: 'auto', minHeight: HEIGHT, paddingHorizontal: whitespace / 2 },
  extra: { flexGrow: 1, flexShrink: 1, flexBasis: 0, alignItems: 'flex-end', paddingHorizontal: whitespace / 2 },
});
