import { Image, type StyleProp, StyleSheet, type ViewStyle } from 'react-native';
import { Touchable } from '#/components/button/Touchable';
import { scaleSize } from '#/components/theme/sizeScale';
import { navigate } from '#/services/navigation/rootNavigation';
import { $t } from '#/services/text/intl';
import picture from '#assets/img/online-service.png';

/** A floating button that opens the customer service. @public */
export const OnlineService = ({ style }: { style?: StyleProp<ViewStyle> }) => (
  <Touchable
    aria-label={$t({ defaultMessage: '在线客服' })}
    onPress={() => navigate('homepage/contact-info')}
    style={[styles.button, style]}
  >
    <Image source={picture} style={styles.picture} />
  </Touchable>
);

const styles = StyleSheet.create({
  button: { position: 'absolute', right: scaleSize(30), bottom: scaleSize(220) },
  picture: { width: scaleSize(96), height: scaleSize(96) },
});
