import type { MallOption } from '#/services/mall/mall';
import type { ScreenProps } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';
import type { ItemParams } from '#/trade/mall/activity/editPart';
import { fromTenths, tenths } from '#/trade/mall/activity/rate';
import type { GroupActivity } from '#/trade/mall/group/groupActivity';
import { LevelPrices } from '#/trade/mall/group/LevelPrices';

interface Props extends ScreenProps<ItemParams<GroupActivity>> {
  /** The names of the levels. */
  levels?: readonly MallOption[];
}

/** What members pay of the price. */
export const MemberDiscount = (screen: Props) => (
  <LevelPrices
    {...screen}
    entriesOf={({ member_discount_params }) => member_discount_params}
    put={(member_discount_params) => ({ member_discount_params })}
    fresh={({ value, label }) => ({ member_level: value, name: label })}
    nameOf={({ name }) => name}
    rows={({ discount }) => [
      {
        type: 'number',
        title: $t({ defaultMessage: '会员价 = 活动价X折扣 (如9折输入9)' }),
        precision: 1,
        emptyAs: null,
        bounds: [1, 10],
        value: tenths(discount ?? 1),
        follow: (_, typed) => ({ discount: typed && fromTenths(typed) }),
      },
    ]}
  />
);
