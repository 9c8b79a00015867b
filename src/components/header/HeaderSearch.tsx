import type { StyleProp, ViewStyle } from 'react-native';
import { HeaderButton } from '#/components/header/HeaderButton';
import { Icon } from '#/components/text/Icon';
import { scaleFont } from '#/components/theme/sizeScale';
import { $t } from '#/services/text/intl';

interface Props {
  onPress?: () => void;
  style?: StyleProp<ViewStyle>;
}

export function HeaderSearch({ onPress, style }: Props) {
  return (
    <HeaderButton aria-label={$t({ defaultMessage: '搜索' })} onPress={onPress} style={style}>
      <Icon name="search" size={scaleFont(42)} color="#fff" />
    </HeaderButton>
  );
}
