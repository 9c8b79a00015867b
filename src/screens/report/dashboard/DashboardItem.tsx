import { StyleSheet, View } from 'react-native';
import { PressArea } from '#/components/button/PressArea';
import { Touchable } from '#/components/button/Touchable';
import { ShadowCard } from '#/components/page/ShadowCard';
import { Icon } from '#/components/text/Icon';
import { Text } from '#/components/text/Text';
import { scaleFont } from '#/components/theme/sizeScale';
import {
  bottom_border_color,
  lighter_color,
  warning_color,
  whitespace,
  whitespace_lg,
  whitespace_sm,
} from '#/components/theme/themeTokens';
import type { Dashboard } from '#/services/session/basicData';
import { $t } from '#/services/text/intl';

type Act = (dashboard: Dashboard) => void;

interface Props {
  data: Dashboard;
  onSubscribe: Act;
  onPress: Act;
  /** The user's own dashboards can be changed and deleted. */
  editable: boolean;
  onEdit: Act;
  onDelete: Act;
}

/** Shows a dashboard with its author, its roles and the number of its subscribers. */
export function DashboardItem({ data, onSubscribe, onPress, editable, onEdit, onDelete }: Props) {
  const { dashboardName, dashboardCreator = '', subscribe, subscribeCount = 0, systemRoles } = data;
  const roles = (systemRoles ?? []).map(({ systemRoleName }) => systemRoleName).join($t({ defaultMessage: '，' }));
  return (
    <ShadowCard>
      <View>
        <Touchable onPress={() => onPress(data)} style={styles.facts}>
          <Text size="h1" color="dark" numberOfLines={1} style={styles.name}>
            {dashboardName}
          </Text>
          <View style={styles.row}>
            <Text color="warning">{$t({ defaultMessage: '创建者：{name}' }, { name: dashboardCreator })}</Text>
            <Text color="primary">{$t({ defaultMessage: '订阅数：{count}' }, { count: subscribeCount })}</Text>
          </View>
          <Text color="grey">{$t({ defaultMessage: '共享组：{roles}' }, { roles })}</Text>
        </Touchable>
        <PressArea
          aria-label={subscribe ? $t({ defaultMessage: '取消订阅' }) : $t({ defaultMessage: '订阅' })}
          onPress={() => onSubscribe(data)}
          style={styles.star}
        >
          <Icon name="star" size={scaleFont(40)} color={subscribe ? warning_color : lighter_color} />
        </PressArea>
      </View>
      {editable && (
        <View style={styles.actions}>
          <PressArea onPress={() => onEdit(data)} style={styles.action}>
            <Text size="h3" color="primary">
              {$t({ defaultMessage: '编辑' })}
            </Text>
          </PressArea>
          <PressArea onPress={() => onDelete(data)} style={styles.action}>
            <Text size="h3" color="error">
              {$t({ defaultMessage: '删除' })}
            </Text>
          </PressArea>
        </View>
      )}
    </ShadowCard>
  );
}

const styles = StyleSheet.create({
  facts: { gap: whitespace_sm },
  name: { marginRight: scaleFont(40) + whitespace_lg },
  star: { position: 'absolute', top: 0, right: 0 },
  row: { flexDirection: 'row', flexWrap: 'wrap', justifyContent: 'space-between', columnGap: whitespace },
  actions: {
    flexDirection: 'row',
    marginTop: whitespace,
    borderTopWidth: StyleSheet.hairlineWidth,
    borderTopColor: bottom_border_color,
  },
  action: { flex: 1, alignItems: 'center', paddingTop: whitespace },
});
