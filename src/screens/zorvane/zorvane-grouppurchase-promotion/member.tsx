import type { FormRow } from '#/components/form/formRows';
import type { MallOption } from '#/services/mall/mall';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';
import type { ItemParams } from '#/trade/mall/activity/editPart';
import { fromTenths, tenths } from '#/trade/mall/activity/rate';
import type { GroupPurchase, LevelRule } from '#/trade/mall/group/groupPurchase';
import { LevelPrices } from '#/trade/mall/group/LevelPrices';

export interface Params extends ItemParams<GroupPurchase> {
  /** The levels of the mall, where they are known. */
  memberList?: readonly MallOption[];
}

const valueRow = ({ discount_type, discount_rate, discount_money }: LevelRule): FormRow<LevelRule> =>
  discount_type === 'discount_money'
    ? {
        type: 'number',
        title: $t({ defaultMessage: '拼团价基础减价设置' }),
        precision: 2,
        value: discount_money ?? undefined,
        follow: (_, money) => ({ discount_money: money }),
      }
    : {
        type: 'number',
        title: $t({ defaultMessage: '拼团价折扣设置 (如9折输入9)' }),
        precision: 1,
        emptyAs: null,
        bounds: [1, 10],
        value: tenths(discount_rate || 1),
        follow: (_, typed) => ({ discount_rate: typed && fromTenths(typed) }),
      };

const rowsOf = (rule: LevelRule): FormRow<LevelRule>[] => [
  {
    type: 'options',
    title: $t({ defaultMessage: '优惠方式' }),
    options: [
      { value: 'discount_rate', label: $t({ defaultMessage: '拼团价折扣设置' }) },
      { value: 'discount_money', label: $t({ defaultMessage: '拼团价基础减价设置' }) },
    ],
    value: rule.discount_type ?? 'discount_rate',
    follow: (_, type) => ({ discount_type: type as LevelRule['discount_type'] }),
  },
  valueRow(rule),
];

/** What members pay in a group. */
const SelectMember = (screen: ScreenProps<Params>) => (
  <LevelPrices<GroupPurchase, LevelRule>
    {...screen}
    levels={screen.route.params.memberList}
    entriesOf={({ discount_rules }) => discount_rules}
    put={(discount_rules) => ({ discount_rules })}
    fresh={({ value, label }) => ({
      member_level: value,
      member_level_info: { name: label },
      discount_type: 'discount_rate',
    })}
    nameOf={({ member_level_info }) => member_level_info?.name}
    rows={rowsOf}
  />
);

export const StackScreen = defineScreen<Params>({
  name: 'zorvane/zorvane-grouppurchase-promotion/member',
  component: SelectMember,
  options: () => ({ title: $t({ defaultMessage: '会员特权价' }) }),
});
