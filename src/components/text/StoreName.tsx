import { StyleSheet } from 'react-native';
import { PressArea } from '#/components/button/PressArea';
import { Icon } from '#/components/text/Icon';
import { Text } from '#/components/text/Text';
import { scaleFont } from '#/components/theme/sizeScale';
import { whitespace_xs } from '#/components/theme/themeTokens';

interface Props {
  children: string;
  /** The name for screen readers without a name to show. */
  label: string;
  /** Small figures after the name. */
  beside?: string;
  /** Absent when there is no choice. */
  onPress?: () => void;
}

/** The branch or account of a green bar, in white beside the picture of a shop. */
export const StoreName = ({ children, label, beside, onPress }: Props) => (
  <PressArea
    role={onPress && 'button'}
    aria-label={children || label}
    disabled={!onPress}
    onPress={onPress}
    style={styles.field}
  >
    <Icon name="store" size={scaleFont(36)} color="#fff" />
    <Text size="h3" color="#fff" numberOfLines={1} style={styles.name}>
      {children}
    </Text>
    {beside && (
      <Text size="sm" color="#fff" style={styles.beside}>
        {beside}
      </Text>
    )}
  </PressArea>
);

const styles = StyleSheet.create({
  field: { flexDirection: 'row', alignItems: 'center', alignSelf: 'stretch', flex: 1, gap: whitespace_xs },
  name: { flexShrink: 1 },
  beside: { flexShrink: 0 },
});
