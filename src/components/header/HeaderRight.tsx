import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { HeaderButton } from '#/components/header/HeaderButton';
import { Text } from '#/components/text/Text';
import { drawnWith, scaleSize } from '#/components/theme/sizeScale';

interface Props {
  onPress?: () => void;
  /** Shown as a badge, unless it is 0. */
  amount?: number;
  /** False shows a dot in place of the number. */
  showAmount?: boolean;
  children?: ReactNode;
}

/** A cart at the right of the title bar, with the number of goods in it. @public */
export function HeaderRight({ onPress, amount, showAmount = true, children }: Props) {
  const badge = showAmount ? (
    <View style={[styles.badge, styles.count]}>
      <Text size={drawnWith(10)} lineHeight={drawnWith(16)} color="#fff">
        {amount}
      </Text>
    </View>
  ) : (
    <View style={[styles.badge, styles.dot]} />
  );
  return (
    <HeaderButton onPress={onPress} badge={amount ? badge : null}>
      {children}
    </HeaderButton>
  );
}

// The padding of the button. The badge is placed relative to the outer edge.
const [ABOVE, BESIDE] = [scaleSize(20), scaleSize(30)];

const styles = StyleSheet.create({
  badge: { position: 'absolute', right: 5 - BESIDE, alignItems: 'center', backgroundColor: '#ff5b05' },
  count: { top: -ABOVE - 2, minWidth: 16, height: 16, borderRadius: 8, paddingHorizontal: 4 },
  dot: { top: 3 - ABOVE, width: 8, height: 8, borderRadius: 4 },
});
