import type { ScreenProps } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';
import type { ItemParams } from '#/trade/mall/activity/editPart';
import { TermsPart } from '#/trade/mall/activity/TermsPart';
import type { GroupActivity } from '#/trade/mall/group/groupActivity';

/** What new members pay less for their first order, and how many of them. */
export const FirstDiscount = (screen: ScreenProps<ItemParams<GroupActivity>>) => (
  <TermsPart
    {...screen}
    groups={() => [
      {
        rows: [
          {
            type: 'number',
            title: $t({ defaultMessage: '首单立减' }),
            field: 'new_member_discount_money',
            precision: 2,
          },
          {
            type: 'number',
            title: $t({ defaultMessage: '首单优惠人数' }),
            placeholder: $t({ defaultMessage: '请输入首单优惠人数，不填代表无限制' }),
            field: 'new_member_order_limit',
            precision: 0,
            emptyAs: null,
          },
        ],
      },
    ]}
    check={({ new_member_order_limit }) =>
      new_member_order_limit === 0 ? $t({ defaultMessage: '优惠人数不能为0' }) : undefined
    }
  />
);
