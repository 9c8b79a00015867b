import { Platform, StyleSheet } from 'react-native';
import { Touchable } from '#/components/button/Touchable';
import { Icon } from '#/components/text/Icon';
import { Text } from '#/components/text/Text';
import { font_size, grey_color, whitespace, whitespace_lg, whitespace_xs } from '#/components/theme/themeTokens';
import { $t } from '#/services/text/intl';

const hasMouse = () => Platform.OS === 'web' && (window.matchMedia?.('(any-pointer: fine)').matches ?? true);

/** Reloads a list. Only shown on devices with a mouse, which can't pull the list. */
export function ReloadButton({ onPress }: { onPress: () => void }) {
  if (!hasMouse()) return null;
  return (
    <Touchable onPress={onPress} style={styles.button}>
      <Icon name="refresh" size={font_size} color={grey_color} />
      <Text size="sm" color="grey">
        {$t({ defaultMessage: '刷新' })}
      </Text>
    </Touchable>
  );
}

const styles = StyleSheet.create({
  button: {
    alignSelf: 'center',
    flexDirection: 'row',
    alignItems: 'center',
    gap: whitespace_xs / 2,
    paddingTop: whitespace,
    paddingBottom: whitespace_xs,
    paddingHorizontal: whitespace_lg,
  },
});
