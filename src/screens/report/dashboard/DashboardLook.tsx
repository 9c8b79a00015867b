import type { ReactNode } from 'react';
import { Pressable, StyleSheet, View } from 'react-native';
import { RemoveArea } from '#/components/button/PressArea';
import type { GlyphName } from '#/components/text/glyphs';
import { Icon } from '#/components/text/Icon';
import { Text } from '#/components/text/Text';
import { scaleFont, scaleSize } from '#/components/theme/sizeScale';
import {
  button_border_color,
  error_color,
  whitespace,
  whitespace_lg,
  whitespace_sm,
} from '#/components/theme/themeTokens';
import type { Dashboard } from '#/services/session/basicData';
import { $t } from '#/services/text/intl';
import { DASHBOARD_COLORS, DASHBOARD_ICONS } from '#/trade/report/dashboard/newDashboard';

interface ChoiceProps {
  title: string;
  options: readonly string[];
  value: string;
  onChange: (value: string) => void;
  renderItem: (option: string) => ReactNode;
}

/** Chooses one of several pictures. The chosen one has a grey background. */
const LookChoice = ({ title, options, value, onChange, renderItem }: ChoiceProps) => (
  <View role="radiogroup" aria-label={title} style={styles.section}>
    <Text size="h3" color="dark">
      {title}
    </Text>
    <View style={styles.options}>
      {options.map((option) => (
        <Pressable
          key={option}
          role="radio"
          aria-checked={option === value}
          aria-label={option}
          onPress={() => onChange(option)}
          style={[styles.option, option === value && styles.chosen]}
        >
          {renderItem(option)}
        </Pressable>
      ))}
    </View>
  </View>
);

type LookProps = Pick<ChoiceProps, 'value' | 'onChange'>;

export const IconChoice = ({ color, ...rest }: LookProps & { color: string }) => (
  <LookChoice
    {...rest}
    title={$t({ defaultMessage: '选择图标' })}
    options={DASHBOARD_ICONS}
    renderItem={(icon) => <Icon name={icon as GlyphName} size={scaleFont(80)} color={color} />}
  />
);

export const ColourChoice = (props: LookProps) => (
  <LookChoice
    {...props}
    title={$t({ defaultMessage: '选择颜色' })}
    options={DASHBOARD_COLORS}
    renderItem={(backgroundColor) => <View style={[styles.swatch, { backgroundColor }]} />}
  />
);

type Roles = NonNullable<Dashboard['systemRoles']>;

/** Shows the roles that may subscribe to the dashboard. */
export const RoleChips = ({ roles, onChange }: { roles: Roles; onChange: (roles: Roles) => void }) => (
  <View style={styles.roles}>
    {roles.map((role) => (
      <View key={role.systemRoleNum} style={styles.place}>
        <View style={styles.role}>
          <Text color="grey" numberOfLines={1}>
            {role.systemRoleName}
          </Text>
        </View>
        <RemoveArea
          aria-label={$t({ defaultMessage: '移除{name}' }, { name: role.systemRoleName })}
          onPress={() => onChange(roles.filter((each) => each !== role))}
          style={styles.remove}
        >
          <Icon name="close" size={scaleFont(24)} color="#fff" />
        </RemoveArea>
      </View>
    ))}
  </View>
);

const styles = StyleSheet.create({
  section: { padding: whitespace_lg, gap: whitespace, backgroundColor: '#fff', marginTop: whitespace },
  options: { flexDirection: 'row', flexWrap: 'wrap' },
  option: {
    width: `${100 / 6}%`,
    height: scaleSize(90),
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: scaleSize(8),
  },
  chosen: { backgroundColor: '#F5F5F5' },
  swatch: { width: scaleSize(60), height: scaleSize(60), borderRadius: scaleSize(30) },
  roles: { flexDirection: 'row', flexWrap: 'wrap', paddingHorizontal: whitespace, backgroundColor: '#fff' },
  place: { width: `${100 / 3}%`, padding: whitespace },
  role: {
    height: scaleSize(80),
    alignItems: 'center',
    justifyContent: 'center',
    paddingHorizontal: whitespace_sm,
    borderWidth: StyleSheet.hairlineWidth,
    borderColor: button_border_color,
    borderRadius: scaleSize(8),
  },
  remove: {
    position: 'absolute',
    top: 0,
    right: 0,
    width: scaleSize(40),
    height: scaleSize(40),
    borderRadius: scaleSize(20),
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: error_color,
  },
});
