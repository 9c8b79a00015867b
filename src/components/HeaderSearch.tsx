import { type StyleProp, StyleSheet, type ViewStyle } from 'react-native';
import { HeaderButton } from '#/components/HeaderButton';
import { Icon } from '#/components/Icon';
import { scaleFont, scaleSize } from '#/components/sizeScale';
import { $t } from '#/services/intl';

interface Props {
  onPress?: () => void;
  style?: StyleProp<ViewStyle>;
}

export function HeaderSearch({ onPress, style }: Props) {
  return (
    <HeaderButton aria-label={$t({ defaultMessage: '搜索' })} onPress={onPress} style={[styles.room, style]}>
      <Icon name="search" size={scaleFont(42)} color="#fff" />
    </HeaderButton>
  );
}

const styles = StyleSheet.create({ room: { paddingRight: scaleSize(10) } });
