import type { FormRow } from '#/components/form/formRows';
import { useLoad } from '#/components/hooks/useLoad';
import type { MallOption } from '#/services/mall/mall';
import { getMemberList } from '#/services/mall/zorvaneMallService';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';
import { ActivityEditor, type ActivityForm } from '#/trade/mall/activity/ActivityEditor';
import {
  levelsRow,
  marksRow,
  nameRow,
  orderLimitRow,
  overlapRow,
  periodRow,
  shopRows,
  tagRow,
} from '#/trade/mall/activity/activityRows';
import { type Bale, bale } from '#/trade/mall/activity/bale';
import { scopeRows } from '#/trade/mall/activity/goodsScope';
import { scopeTab } from '#/trade/mall/activity/goodsTab';

export interface Params {
  /** Without an id a new one is made. */
  id?: number;
}

const termRows = (
  { record, hasBegun: locked }: ActivityForm<Bale>,
  levels: readonly MallOption[] | undefined,
): FormRow<Bale>[] => [
  {
    type: 'number',
    title: $t({ defaultMessage: '打包金额' }),
    field: 'full_money',
    required: true,
    precision: 2,
    unit: $t({ defaultMessage: '元' }),
    emptyAs: 'nothing',
    locked,
  },
  {
    type: 'number',
    title: $t({ defaultMessage: '件数' }),
    field: 'max_amount',
    required: true,
    precision: 0,
    emptyAs: 'nothing',
    locked,
  },
  orderLimitRow(record, locked),
  levelsRow(record, levels, locked),
  marksRow(record, locked),
  overlapRow(record, ['优惠券'], locked),
];

function BaleEditor({ navigation, route }: ScreenProps<Params>) {
  const levels = useLoad(getMemberList);
  return (
    <ActivityEditor
      navigation={navigation}
      kind={bale}
      id={route.params?.id}
      tabs={(form) => [
        {
          title: $t({ defaultMessage: '基本信息' }),
          groups: [
            { rows: [nameRow(form.record), tagRow(form.record), periodRow(form.record)] },
            { rows: [...shopRows(form.record, form.range), ...scopeRows(form.record)] },
          ],
        },
        scopeTab(form),
        {
          title: $t({ defaultMessage: '优惠设置' }),
          groups: [{ rows: termRows(form, levels.data) }],
          saves: true,
        },
      ]}
    />
  );
}

export const StackScreen = defineScreen<Params>({
  name: 'zorvane/zorvane-bale-promotion/detail',
  component: BaleEditor,
  options: () => ({ title: $t({ defaultMessage: '打包一口价活动明细' }) }),
});
