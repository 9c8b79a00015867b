import { StyleSheet } from 'react-native';
import { HeaderButton } from '#/components/header/HeaderButton';
import { Icon } from '#/components/text/Icon';
import { scaleSize } from '#/components/theme/sizeScale';
import { $t } from '#/services/text/intl';

interface Props {
  onPress?: () => void;
  text?: string;
  /** Shows a plus in place of the text, which then names the button for screen readers. */
  icon?: boolean;
}

export function HeaderAdd({ onPress, text = $t({ defaultMessage: '新增' }), icon = false }: Props) {
  return (
    <HeaderButton aria-label={text} onPress={onPress} style={styles.room}>
      {icon ? <Icon name="plus" size={22} color="#fff" /> : text}
    </HeaderButton>
  );
}

const styles = StyleSheet.create({ room: { paddingLeft: scaleSize(30) } });
