import { useState } from 'react';
import { ScrollView } from 'react-native';
import { ActionFooter } from '#/components/button/ActionFooter';
import { useKeepChanges } from '#/components/hooks/useKeepChanges';
import { InputItem } from '#/components/input/InputItem';
import { List } from '#/components/list/List';
import { Page } from '#/components/page/Page';
import { PickItem } from '#/components/picker/PickItem';
import { pickOptions } from '#/components/picker/pickers';
import { createRecord, useDocumentState } from '#/documents/documentStore';
import { useDocumentSubmit } from '#/documents/useDocumentSubmit';
import { ColourChoice, IconChoice, RoleChips } from '#/screens/report/dashboard/DashboardLook';
import { isSameRecord } from '#/services/documents/changes';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import type { Dashboard } from '#/services/session/basicData';
import { $t } from '#/services/text/intl';
import { listUserCenterRoleService } from '#/services/user/userCenterService';
import { dashboardKind, type EditedDashboard } from '#/trade/report/dashboard/dashboardKind';
import type { DashboardDetail } from '#/trade/report/dashboard/dashboardService';
import { DASHBOARD_COLORS, DASHBOARD_ICONS, newDashboard } from '#/trade/report/dashboard/newDashboard';
import { arrangeCards, editCards } from '#/trade/report/dashboard/openDashboard';

export interface Params {
  /** Absent for a new dashboard. */
  dashboard?: Dashboard;
  details?: DashboardDetail[];
  onSave: (dashboard: Dashboard) => void;
}

/** Edits the name, the cards, the look and the roles of a dashboard. */
function EditDashboard({ navigation, route }: ScreenProps<Params>) {
  const { onSave } = route.params;
  const [document] = useState(() => {
    const given = route.params.dashboard ?? newDashboard();
    const dashboardIcon = given.dashboardIcon || DASHBOARD_ICONS[0];
    const dashboardColor = given.dashboardColor || DASHBOARD_COLORS[0];
    const record = { ...given, dashboardIcon, dashboardColor };
    const cards = { details: route.params.details ?? [] };
    // Missing fields get the look of this screen, which is then saved.
    return createRecord<EditedDashboard>({ record, opened: given, cards, openedCards: cards });
  });
  const [opened] = useState(document.get);
  const held = useDocumentState(document, (state) => state);
  const letGo = useKeepChanges(!isSameRecord(held, opened));
  const { record: dashboard, cards } = held;
  const { details } = cards;
  const change = (changes: Partial<Dashboard>) =>
    document.set({ ...document.get(), record: { ...document.get().record, ...changes } });
  const setDetails = (chosen: DashboardDetail[]) => document.set({ ...document.get(), cards: { details: chosen } });
  const { dashboardName, dashboardIcon = '', dashboardColor = '', systemRoles = [] } = dashboard;

  const pickRoles = () =>
    pickOptions({
      title: $t({ defaultMessage: '选择角色' }),
      value: systemRoles.map(({ systemRoleNum, systemRoleName }) => ({ value: systemRoleNum, label: systemRoleName })),
      fetch: async () => (await listUserCenterRoleService()).map(({ id, name }) => ({ value: id, label: name })),
    });

  const save = useDocumentSubmit(dashboardKind, document, ({ doc, reply }) => {
    onSave({ ...doc.record, ...reply, subscribe: doc.record.subscribe });
    letGo();
    navigation.goBack();
  });

  return (
    <Page>
      <ScrollView keyboardShouldPersistTaps="handled">
        <List>
          <InputItem
            title={$t({ defaultMessage: '名称' })}
            required
            placeholder={$t({ defaultMessage: '输入仪表盘名称' })}
            maxLength={20}
            value={dashboardName}
            onChangeText={(name) => change({ dashboardName: name })}
          />
          <PickItem
            title={$t({ defaultMessage: '数据卡片' })}
            required
            extra={$t({ defaultMessage: '已选{count}' }, { count: details.length })}
            pick={() => editCards(details)}
            onChange={setDetails}
          />
        </List>
        <IconChoice value={dashboardIcon} color={dashboardColor} onChange={(icon) => change({ dashboardIcon: icon })} />
        <ColourChoice value={dashboardColor} onChange={(color) => change({ dashboardColor: color })} />
        <List>
          <PickItem
            title={$t({ defaultMessage: '共享组(角色)' })}
            pick={pickRoles}
            onChange={(chosen) =>
              change({
                systemRoles: chosen.map(({ value, label }) => ({ systemRoleNum: value, systemRoleName: label })),
              })
            }
          />
        </List>
        <RoleChips roles={systemRoles} onChange={(changed) => change({ systemRoles: changed })} />
      </ScrollView>
      <ActionFooter
        left={null}
        actions={[
          {
            text: $t({ defaultMessage: '调整样式' }),
            type: 'warning',
            disabled: !details.length,
            onPress: async () => setDetails((await arrangeCards(details)) ?? details),
          },
          {
            text: $t({ defaultMessage: '保存' }),
            type: 'primary',
            disabled: !dashboardName || !details.length,
            onPress: () => void save({ audit: false }),
          },
        ]}
      />
    </Page>
  );
}

export const StackScreen = defineScreen<Params>({
  name: 'report/dashboard/edit',
  component: EditDashboard,
  options: { title: $t({ defaultMessage: '编辑仪表盘' }) },
});
