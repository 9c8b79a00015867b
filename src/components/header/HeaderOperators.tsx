import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { PressArea } from '#/components/button/PressArea';
import { Popover } from '#/components/overlay/Popover';
import { asText } from '#/components/text/asText';
import { type GlyphName, glyphs } from '#/components/text/glyphs';
import { Icon } from '#/components/text/Icon';
import { Text } from '#/components/text/Text';
import { isTablet } from '#/components/theme/appWindow';
import { scaleSize } from '#/components/theme/sizeScale';
import { whitespace_lg, whitespace_xs } from '#/components/theme/themeTokens';
import { $t } from '#/services/text/intl';

export interface HeaderAction {
  title: ReactNode;
  /** Shown in place of the title outside the menu. */
  icon?: ReactNode;
  onPress?: () => void;
  /** Greyed in the menu, and left out outside it. */
  disabled?: boolean;
}

interface Props {
  /** Actions that aren't offered now are false. */
  actions: readonly (HeaderAction | false | undefined)[];
  /** Puts the actions into a menu. Default: when there is more than one. */
  collapsed?: boolean;
}

interface Offered {
  actions: HeaderAction[];
}

export function HeaderOperators({ actions: found, collapsed }: Props) {
  const actions = found.filter((action) => !!action);
  if (actions.length === 0) return null;
  return (collapsed ?? actions.length > 1) ? <Menu actions={actions} /> : <Row actions={actions} />;
}

function Menu({ actions }: Offered) {
  return (
    <Popover
      overlay={actions.map(({ title, onPress, disabled }, index) => (
        <Popover.Item key={index} onPress={disabled ? undefined : onPress} noBorder={index === actions.length - 1}>
          {asText(title, { size: 'h3', color: disabled ? 'light' : 'dark' })}
        </Popover.Item>
      ))}
    >
      <View style={[styles.last, styles.menu]}>
        <Icon name="ellipsis" size={scaleSize(40)} color="#fff" />
        <Text size="sm" color="#fff" style={styles.menuLabel}>
          {$t({ defaultMessage: '功能' })}
        </Text>
      </View>
    </Popover>
  );
}

const isGlyph = (icon: ReactNode): icon is GlyphName => glyphs.includes(icon as GlyphName);

function Row({ actions }: Offered) {
  const enabled = actions.filter(({ disabled }) => !disabled);
  return (
    <View style={styles.row}>
      {enabled.map(({ title, icon, onPress }, index) => (
        <PressArea
          key={index}
          aria-label={icon && typeof title === 'string' ? title : undefined}
          onPress={onPress}
          style={[styles.button, index === enabled.length - 1 && styles.last, isTablet() && styles.flat]}
        >
          {isGlyph(icon) ? (
            <Icon name={icon} size={scaleSize(40)} color="#fff" />
          ) : icon ? (
            <Text size="h3" color="#fff">
              {icon}
            </Text>
          ) : (
            asText(title, { size: 'h3', color: '#fff' })
          )}
        </PressArea>
      ))}
    </View>
  );
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'center' },
  button: { padding: whitespace_xs },
  last: { paddingLeft: whitespace_xs, paddingRight: whitespace_lg },
  flat: { paddingVertical: 0 },
  menu: { alignItems: 'center' },
  menuLabel: { marginTop: -scaleSize(8) },
});
