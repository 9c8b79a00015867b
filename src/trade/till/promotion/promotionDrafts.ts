import { defineSlice } from '#/services/session/slice';
import type { Work } from '#/services/session/work';
import { $t } from '#/services/text/intl';
import type { TillActivity } from '#/trade/till/promotion/activityRules';
import type { AmountOffer } from '#/trade/till/promotion/amountRules';
import { noPromotion, type Promotion, type PromotionDraft } from '#/trade/till/promotion/promotion';
import type { QuantityOffer } from '#/trade/till/promotion/quantityRules';

const workOf = (name: string, { details, exceptItem, itemCategory, suppliers, ...order }: Promotion): Work => ({
  name,
  lines: details.length + exceptItem.length,
  more: [
    // Only over-amount discounts have a name.
    (order as Partial<AmountOffer>).name,
    itemCategory.length && $t({ defaultMessage: '{count}个类别' }, { count: itemCategory.length }),
    suppliers.length && $t({ defaultMessage: '{count}个供应商' }, { count: suppliers.length }),
  ]
    .filter(Boolean)
    .join($t({ defaultMessage: '、' })),
});

/** Returns the slice for the unfinished promotion of one kind. `begin` fills in the date and the user's branches. */
const draft = <Order extends Promotion, Key extends string>(key: Key, name: () => string) =>
  defineSlice({
    key,
    initialState: { order: noPromotion as Order } as PromotionDraft<Order>,
    reducers: {},
    stored: true,
    stamped: true,
    work: ({ order }: PromotionDraft<Order>) => workOf(name(), order),
  });

export const activitySlice = draft<TillActivity, 'promoteActivity'>('promoteActivity', () =>
  $t({ defaultMessage: '促销特价' }),
);
export const amountOfferSlice = draft<AmountOffer, 'amountOffer'>('amountOffer', () =>
  $t({ defaultMessage: '超额折扣' }),
);
export const quantityOfferSlice = draft<QuantityOffer, 'quantityOffer'>('quantityOffer', () =>
  $t({ defaultMessage: '超量特价' }),
);
