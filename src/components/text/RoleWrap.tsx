import { ImageBackground, StyleSheet } from 'react-native';
import { Text } from '#/components/text/Text';
import { scaleSize } from '#/components/theme/sizeScale';
import picture from '#assets/img/role-badge.png';

/** The small badge with a user's role. */
export const RoleWrap = ({ value }: { value: string }) => (
  <ImageBackground source={picture} resizeMode="stretch" style={styles.badge}>
    <Text size="sm" color="#6B4A0E" numberOfLines={1}>
      {value}
    </Text>
  </ImageBackground>
);

const styles = StyleSheet.create({
  badge: {
    width: scaleSize(140),
    height: scaleSize(30),
    alignItems: 'center',
    justifyContent: 'center',
    paddingHorizontal: scaleSize(12),
  },
});
