import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { HeaderButton } from '#/components/header/HeaderButton';
import { error_color } from '#/components/theme/themeTokens';
import { $t } from '#/services/text/intl';

interface Props {
  onPress?: () => void;
  /** The number of entries. A dot is shown when there are any. */
  amount?: number;
  /** Names a button that shows an icon. */
  'aria-label'?: string;
  children?: ReactNode;
}

export function HeaderOrder({ amount = 0, children = $t({ defaultMessage: '清单' }), ...button }: Props) {
  return (
    <HeaderButton
      {...button}
      badge={amount > 0 && <View role="status" aria-label={$t({ defaultMessage: '有商品' })} style={styles.dot} />}
    >
      {children}
    </HeaderButton>
  );
}

const styles = StyleSheet.create({
  dot: {
    position: 'absolute',
    top: -3,
    right: -7,
    width: 8,
    height: 8,
    borderRadius: 4,
    backgroundColor: error_color,
    // A white border keeps the red dot visible on the green bar for colour-blind users.
    borderWidth: 1,
    borderColor: '#fff',
  },
});
