import { NavigationContext } from '@react-navigation/native';
import { use } from 'react';
import { type ColorValue, type GestureResponderEvent, type StyleProp, StyleSheet, type ViewStyle } from 'react-native';
import { endTyping } from '#/components/button/endTyping';
import { Touchable } from '#/components/button/Touchable';
import { Icon } from '#/components/text/Icon';
import { scaleSize } from '#/components/theme/sizeScale';
import { navigationRef } from '#/services/navigation/rootNavigation';
import { $t } from '#/services/text/intl';

interface Props {
  onPress?: () => void;
  color?: ColorValue;
  style?: StyleProp<ViewStyle>;
}

function goBack() {
  if (navigationRef.isReady() && navigationRef.canGoBack()) navigationRef.goBack();
}

/** Browsers count fast successive clicks in `detail`. */
const isRepeated = ({ nativeEvent }: GestureResponderEvent): boolean =>
  ((nativeEvent as { detail?: number }).detail ?? 0) > 1;

export function HeaderBack({ onPress = goBack, color = '#fff', style }: Props) {
  const navigation = use(NavigationContext);
  const press = (event: GestureResponderEvent) => {
    // The second tap of a double tap would also close the screen below.
    if (!isRepeated(event) && navigation?.isFocused() !== false) onPress();
  };
  return (
    <Touchable
      aria-label={$t({ defaultMessage: '返回' })}
      onPressIn={endTyping}
      onPress={press}
      style={[styles.button, style]}
    >
      <Icon name="back" size={scaleSize(40)} color={color} />
    </Touchable>
  );
}

const styles = StyleSheet.create({ button: { padding: scaleSize(25) } });
