import { Image, Pressable, type StyleProp, StyleSheet, type ViewStyle } from 'react-native';
import { scaleSize } from '#/components/theme/sizeScale';
import { navigate } from '#/services/navigation/rootNavigation';
import { $t } from '#/services/text/intl';
import picture from '#assets/img/online-service.png';

/** A floating button that opens the customer service. @public */
export const OnlineService = ({ style }: { style?: StyleProp<ViewStyle> }) => (
  <Pressable
    role="button"
    aria-label={$t({ defaultMessage: '在线客服' })}
    onPress={() => navigate('homepage/contact-info')}
    style={({ pressed }) => [styles.button, pressed && styles.pressed, style]}
  >
    <Image source={picture} style={styles.picture} />
  </Pressable>
);

const styles = StyleSheet.create({
  button: { position: 'absolute', right: scaleSize(30), bottom: scaleSize(220) },
  pressed: { opacity: 0.8 },
  picture: { width: scaleSize(96), height: scaleSize(96) },
});
