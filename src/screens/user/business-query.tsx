import { at, choiceRow, type SettingPlace, SettingsPage, withinRecord } from '#/components/page/SettingsPage';
import { defineScreen } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';
import { recentDateTypes } from '#/services/text/sharedEnums';

type DatedList = 'requestOrders' | 'transferInOrders' | 'transferOutOrders' | 'wholesaleIner';

const lists = (): { title: string; list: DatedList }[] => [
  { title: $t({ defaultMessage: '要货单' }), list: 'requestOrders' },
  { title: $t({ defaultMessage: '调入单' }), list: 'transferInOrders' },
  { title: $t({ defaultMessage: '调出单' }), list: 'transferOutOrders' },
  { title: $t({ defaultMessage: '内部申请单' }), list: 'wholesaleIner' },
];

/** Returns the setting of a list's period. Without one the first period is shown; 0 means none. */
function periodOf(list: DatedList): SettingPlace<number> {
  const { read, write } = withinRecord(withinRecord(at('filter'), list), 'date');
  return { read: (preferences) => read(preferences) ?? 1, write };
}

/** Chooses the period that each list of orders shows when it opens. */
function QueryTime() {
  const options = recentDateTypes();
  return (
    <SettingsPage
      groups={[{ rows: lists().map(({ title, list }) => choiceRow({ title, at: periodOf(list), options })) }]}
    />
  );
}

export const StackScreen = defineScreen({
  name: 'user/business-query',
  component: QueryTime,
  options: { title: $t({ defaultMessage: '业务单据查询时间' }) },
});
