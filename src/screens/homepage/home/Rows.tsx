import type { ReactNode } from 'react';
import { ActivityIndicator, StyleSheet, View } from 'react-native';
import { Touchable } from '#/components/button/Touchable';
import { Text } from '#/components/text/Text';
import { scaleSize } from '#/components/theme/sizeScale';
import { grey_color, whitespace } from '#/components/theme/themeTokens';
import { shortTime } from '#/trade/message/messageRules';

export const Loading = () => (
  <View style={styles.strip}>
    <ActivityIndicator size="small" color={grey_color} />
  </View>
);

export const TimedRow = ({ time, onPress, children }: { time?: string; onPress: () => void; children: ReactNode }) => (
  <Touchable onPress={onPress} style={styles.row}>
    <Text size="h4" color="dark" numberOfLines={1} style={styles.title}>
      {children}
    </Text>
    <Text size="sm" color="light">
      {shortTime(time)}
    </Text>
  </Touchable>
);

const styles = StyleSheet.create({
  strip: { height: scaleSize(60), alignItems: 'center', justifyContent: 'center' },
  row: { flexDirection: 'row', alignItems: 'center', height: scaleSize(60), gap: whitespace },
  title: { flex: 1 },
});
