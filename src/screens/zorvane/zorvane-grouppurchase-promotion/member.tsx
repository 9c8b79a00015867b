import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';
import type { PartParams } from '#/trade/mall/activity/editPart';
import { discountRows } from '#/trade/mall/group/groupFields';
import { type GroupPurchase, groupPurchase, type LevelRule } from '#/trade/mall/group/groupPurchase';
import { LevelPrices } from '#/trade/mall/group/LevelPrices';

export type Params = PartParams<GroupPurchase>;

/** Edits the group prices for members. */
const SelectMember = (screen: ScreenProps<Params>) => (
  <LevelPrices<GroupPurchase, LevelRule>
    {...screen}
    kind={groupPurchase}
    field="discount_rules"
    fresh={({ value, label }) => ({
      member_level: value,
      member_level_info: { name: label },
      discount_type: 'discount_rate',
    })}
    nameOf={({ member_level_info }) => member_level_info?.name}
    rows={(rule) => {
      const [rate, money] = [$t({ defaultMessage: '拼团价折扣设置' }), $t({ defaultMessage: '拼团价基础减价设置' })];
      return discountRows(rule, {
        title: $t({ defaultMessage: '优惠方式' }),
        rate: [rate, $t({ defaultMessage: '拼团价折扣设置 (如9折输入9)' })],
        money: [money, money],
      });
    }}
  />
);

export const StackScreen = defineScreen<Params>({
  name: 'zorvane/zorvane-grouppurchase-promotion/member',
  component: SelectMember,
  options: { title: $t({ defaultMessage: '会员特权价' }) },
});
