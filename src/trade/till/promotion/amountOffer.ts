import { moneyText } from '#/services/numbers/moneyText';
import { $t } from '#/services/text/intl';
import { priceText } from '#/trade/till/priceTexts';
import {
  type AmountOffer,
  type AmountReward,
  type AmountScope,
  amountProblem,
} from '#/trade/till/promotion/amountRules';
import { amountOfferSlice } from '#/trade/till/promotion/promotionDrafts';
import { rateEffect } from '#/trade/till/promotion/promotionEffect';
import { promotionKind } from '#/trade/till/promotion/promotionKind';
import { categoriesRow, onceFact, rateRow, repeatFacts, sheetRow } from '#/trade/till/promotion/promotionRows';
import { goodsOnWire } from '#/trade/till/promotion/promotionWire';
import { explainedRate } from '#/trade/till/rateText';

/** Rewards in steps can only be created in the back office. */
const editableRewards = (): Record<Exclude<AmountReward, 'LADDER_MONEY'>, string> => ({
  DISCOUNT: $t({ defaultMessage: '超额折扣' }),
  MONEY: $t({ defaultMessage: '超额减免' }),
});
const rewards = (): Record<AmountReward, string> => ({
  ...editableRewards(),
  LADDER_MONEY: $t({ defaultMessage: '阶梯超额减免' }),
});
const scopes = (): Record<AmountScope, string> => ({
  ITEM: $t({ defaultMessage: '指定商品' }),
  CATEGORY: $t({ defaultMessage: '指定类别' }),
  WHOLE: $t({ defaultMessage: '全场' }),
});

/** 超额折扣: discounts for bills above a certain amount. */
export const amountOffer = promotionKind<AmountOffer>({
  name: '超额折扣',
  folder: 'pos-excess-price',
  slice: amountOfferSlice,
  object: 'policydiscount',
  wire: { prefix: 'policy_discount', names: { itemCategory: 'policy_discount_assigned_category' } },
  begin: {
    name: '',
    type: 'DISCOUNT',
    billMoney: 0,
    assignedType: 'ITEM',
    discountMoney: 0,
    totalDiscount: 0,
    cardOnce: false,
    repeatType: undefined,
    repeatEnd: undefined,
  },
  // Goods and exclusions are sent in the same field, and only with these values.
  body: ({ details }) => ({
    ...(details.length > 0 && {
      policy_discount_details: details.map((line) => ({
        policy_discount_detail_gross: line.gross,
        policy_discount_detail_memo: line.memo,
        pos_variant_num: goodsOnWire(line).pos_variant_num,
      })),
    }),
    policy_discount_except_item: undefined,
    supplier_nums: undefined,
  }),

  typeName: ({ type }) => rewards()[type],
  query: ({ keywords, branches }) => ({ policy_discount_no: keywords, applied_branch_nums: branches }),
  refusal: ({ type }) =>
    type === 'LADDER_MONEY' ? $t({ defaultMessage: 'app暂不支持编辑查看该促销类型，请前往后台进行操作' }) : undefined,

  problem: amountProblem,

  excepts: ({ assignedType }) => assignedType !== 'ITEM',
  exceptionsIn: 'details',

  gives: ({ type, discount, billMoney, discountMoney }) => [
    type === 'DISCOUNT'
      ? rateEffect(discount)
      : $t(
          { defaultMessage: '消费满¥{money}，减¥{off}' },
          { money: moneyText(billMoney), off: moneyText(discountMoney) },
        ),
  ],

  rows: (order) => [
    { type: 'text', title: $t({ defaultMessage: '活动名称' }), field: 'name', maxLength: 50 },
    sheetRow<AmountOffer, AmountReward>(
      $t({ defaultMessage: '特价类型' }),
      editableRewards() as Record<AmountReward, string>,
      order.type,
      (type) => ({ type }),
      { sheet: $t({ defaultMessage: '选择特价类型' }) },
    ),
    {
      type: 'number',
      title: $t({ defaultMessage: '消费金额' }),
      field: 'billMoney',
      precision: 2,
      unit: $t({ defaultMessage: '元' }),
    },
    order.type === 'DISCOUNT' && rateRow<AmountOffer>(),
    order.type !== 'DISCOUNT' && {
      type: 'number',
      title: $t({ defaultMessage: '减免金额' }),
      field: 'discountMoney',
      precision: 2,
      unit: $t({ defaultMessage: '元' }),
    },
    order.type !== 'DISCOUNT' && {
      type: 'number',
      title: $t({ defaultMessage: '单笔最高减免' }),
      field: 'totalDiscount',
      precision: 2,
      unit: $t({ defaultMessage: '元' }),
    },
    sheetRow<AmountOffer, AmountScope>(
      $t({ defaultMessage: '折扣类型' }),
      scopes(),
      order.assignedType,
      // The lines are goods in one type and exclusions in the other, so each choice clears them.
      (assignedType) => ({ assignedType, details: [] }),
      { sheet: $t({ defaultMessage: '选择折扣类型' }) },
    ),
    order.assignedType === 'CATEGORY' && categoriesRow<AmountOffer>(order),
  ],
  memberRows: () => [{ type: 'switch', title: $t({ defaultMessage: '会员仅参与一次' }), field: 'cardOnce' }],

  headFacts: (order) => [[$t({ defaultMessage: '活动名称' }), order.name], ...repeatFacts(order)],
  memberFacts: (order) => [onceFact(order)],
  facts: (order) => [
    [$t({ defaultMessage: '消费金额' }), order.billMoney],
    order.type === 'DISCOUNT' && [$t({ defaultMessage: '折扣率' }), explainedRate(order.discount)],
    order.type !== 'DISCOUNT' && [$t({ defaultMessage: '减免金额' }), order.discountMoney],
    order.type !== 'DISCOUNT' && [$t({ defaultMessage: '单笔最高减免' }), order.totalDiscount],
    [$t({ defaultMessage: '折扣类型' }), scopes()[order.assignedType]],
  ],
  lineFigures: ({ posVariant }) => [[$t({ defaultMessage: '标准价(元)' }), priceText(posVariant.itemRegularPrice)]],
});
