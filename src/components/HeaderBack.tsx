import { type ColorValue, Pressable, type StyleProp, StyleSheet, type ViewStyle } from 'react-native';
import { Icon } from '#/components/Icon';
import { scaleSize } from '#/components/sizeScale';
import { $t } from '#/services/intl';
import { navigationRef } from '#/services/rootNavigation';

interface Props {
  onPress?: () => void;
  color?: ColorValue;
  style?: StyleProp<ViewStyle>;
}

function goBack() {
  if (navigationRef.isReady() && navigationRef.canGoBack()) navigationRef.goBack();
}

export function HeaderBack({ onPress = goBack, color = '#fff', style }: Props) {
  return (
    <Pressable
      role="button"
      aria-label={$t({ defaultMessage: '返回' })}
      onPress={onPress}
      style={({ pressed }) => [styles.button, pressed && styles.pressed, style]}
    >
      <Icon name="back" size={scaleSize(40)} color={color} />
    </Pressable>
  );
}

const styles = StyleSheet.create({ button: { padding: scaleSize(25) }, pressed: { opacity: 0.6 } });
