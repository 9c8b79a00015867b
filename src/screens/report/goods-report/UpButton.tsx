import { StyleSheet } from 'react-native';
import { PressArea } from '#/components/button/PressArea';
import { Icon } from '#/components/text/Icon';
import { scaleSize } from '#/components/theme/sizeScale';
import { primary_color } from '#/components/theme/themeTokens';
import { $t } from '#/services/text/intl';

/** A button above a list, which returns to the parent category. */
export const UpButton = ({ onPress }: { onPress: () => void }) => (
  <PressArea aria-label={$t({ defaultMessage: '返回上级类别' })} onPress={onPress} style={styles.button}>
    <Icon name="arrow-up" size={scaleSize(44)} color="#fff" />
  </PressArea>
);

const SIZE = scaleSize(96);

const styles = StyleSheet.create({
  button: {
    position: 'absolute',
    right: scaleSize(30),
    bottom: scaleSize(60),
    width: SIZE,
    height: SIZE,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: SIZE / 2,
    backgroundColor: primary_color,
  },
});
