import { confirm, Stopped } from '#/components/overlay/ask';
import { backOffice } from '#/services/http/calls';
import { getSession } from '#/services/session/session';
import { $t } from '#/services/text/intl';
import { optionsOf } from '#/services/text/sharedEnums';
import { priceText } from '#/trade/till/priceTexts';
import {
  type ActivityLine,
  type ActivityType,
  activityProblem,
  discountProblem,
  hasPrices,
  isForSingleGoods,
  type TillActivity,
} from '#/trade/till/promotion/activityRules';
import { limitText } from '#/trade/till/promotion/limitText';
import { discounted, specialPriceProblem, typeIsFixed } from '#/trade/till/promotion/promotionChecks';
import { activitySlice } from '#/trade/till/promotion/promotionDrafts';
import { rateEffect } from '#/trade/till/promotion/promotionEffect';
import { promotionKind } from '#/trade/till/promotion/promotionKind';
import {
  categoriesRow,
  onceFact,
  rateRow,
  repeatFacts,
  repeatTypes,
  sheetRow,
  specialPriceRow,
} from '#/trade/till/promotion/promotionRows';
import { type Wire, writeLine } from '#/trade/till/promotion/promotionWire';
import { explainedRate } from '#/trade/till/rateText';
import { retailBusinessParamRead } from '#/trade/till/retailBusinessService';

const activityTypes = (): Record<ActivityType, string> => ({
  SINGLE_PRICE: $t({ defaultMessage: '单品特价' }),
  SINGLE_DISCOUNT: $t({ defaultMessage: '单品折扣' }),
  CATEGORY_DISCOUNT: $t({ defaultMessage: '类别折扣' }),
  WHOLE_DISCOUNT: $t({ defaultMessage: '全场折扣' }),
});

const NEVER = 'NEVER';

const policyPromotionCheckOrder = backOffice('/vireon-retail/quorix.retail.business.policypromotion.', 'result').post<
  { check: boolean; message: string },
  { policy_promotion_no: string }
>('checkorder');

/**
 * Checks the limits of head office. Throws if the promotion exceeds them and the account set forbids that; otherwise
 * asks the user.
 */
async function askHeadOffice(no: string): Promise<void> {
  const { check, message } = await policyPromotionCheckOrder({ policy_promotion_no: no });
  if (check) return;
  if ((await retailBusinessParamRead())?.not_allow_higher_center) throw new Error(message);
  if (!(await confirm(message, { title: $t({ defaultMessage: '确定继续审核单据吗?' }) }))) throw new Stopped();
}

const priceIn = ({ posVariant, specialPrice }: ActivityLine, order: TillActivity): number | undefined =>
  hasPrices(order) ? specialPrice : discounted(posVariant.itemRegularPrice, order.discount);

const wire: Wire = { prefix: 'policy_promotion', names: { type: 'type' } };

/** 促销特价: special prices for goods, categories or all goods. */
export const activity = promotionKind<TillActivity>({
  name: '促销特价',
  folder: 'pos-promote-activities',
  slice: activitySlice,
  object: 'policypromotion',
  wire,
  begin: {
    type: 'SINGLE_PRICE',
    repeatType: undefined,
    repeatEnd: undefined,
    cardOnce: false,
    disablePayDiscount: false,
    totalLimit: 0,
    memberSpecialPrice: false,
    commonConfig: { specialPriceWithDiscountCoupon: false },
  },
  body: (order) => ({
    branch_num: getSession().user.branchNum,
    policy_promotion_discount: hasPrices(order) ? 1 : order.discount,
    policy_promotion_repeat_type: order.repeatType,
    policy_promotion_repeat_end: order.repeatEnd?.slice(0, 10) || undefined,
    ...(isForSingleGoods(order)
      ? {
          policy_promotion_except_item: undefined,
          policy_promotion_details: order.details.map(({ memberSpecialPrice, ...line }) => ({
            ...writeLine(wire, line),
            policy_promotion_detail_member_special_price: order.memberSpecialPrice ? memberSpecialPrice : undefined,
          })),
        }
      : { policy_promotion_details: undefined }),
  }),

  typeName: ({ type }) => activityTypes()[type],
  knowsExpired: true,
  query: ({ keywords, branches, expired }) => ({
    policy_promotion_nos: keywords ? [keywords] : undefined,
    policy_promotion_applied_branch: branches,
    expired,
  }),

  problem: activityProblem,
  auditProblem: (order) => discountProblem(order, getSession().user.userMaxPolicyDiscount),
  beforeAudit: askHeadOffice,

  excepts: (order) => !isForSingleGoods(order),
  newLine: (price, goods, order) => ({
    specialPrice: price,
    // Left out where one rate applies to all lines, as no screen can change it there.
    memberSpecialPrice: hasPrices(order) ? price : undefined,
    billLimit: 0,
    transferPrice: goods.itemTransferPrice,
    cost: goods.itemCostPrice,
  }),
  lineRows: (order) =>
    hasPrices(order)
      ? [
          specialPriceRow<ActivityLine>(),
          order.memberSpecialPrice && {
            type: 'number',
            title: $t({ defaultMessage: '会员特价' }),
            field: 'memberSpecialPrice',
            precision: 2,
            emptyAs: 'nothing',
          },
        ]
      : [],
  lineProblem: specialPriceProblem,
  linePrice: ({ specialPrice }, order) => (hasPrices(order) ? specialPrice : undefined),
  gives: (order) => [!hasPrices(order) && rateEffect(order.discount)],
  soldAt: (line, order) => [priceIn(line, order), order.memberSpecialPrice ? line.memberSpecialPrice : undefined],

  rows: (order) => [
    sheetRow<TillActivity, ActivityType>(
      $t({ defaultMessage: '特价类型' }),
      activityTypes(),
      order.type,
      (type) => ({ type, memberSpecialPrice: order.memberSpecialPrice && type === 'SINGLE_PRICE' }),
      { sheet: $t({ defaultMessage: '选择特价类型' }), refusal: () => typeIsFixed(order) },
    ),
    !hasPrices(order) && rateRow<TillActivity>(),
    order.type === 'CATEGORY_DISCOUNT' && categoriesRow<TillActivity>(order),
    // With a rate there are no member prices to set, but existing ones can be switched off.
    (hasPrices(order) || order.memberSpecialPrice) && {
      type: 'switch',
      title: $t({ defaultMessage: '设置会员特价' }),
      field: 'memberSpecialPrice',
    },
  ],
  timeRows: ({ repeatType, repeatEnd }) => [
    {
      type: 'options',
      title: $t({ defaultMessage: '重复' }),
      value: repeatType ?? NEVER,
      options: [{ value: NEVER, label: $t({ defaultMessage: '不重复' }) }, ...optionsOf(repeatTypes())],
      follow: (held, value) => ({
        repeatType: value === NEVER ? undefined : (value as TillActivity['repeatType']),
        repeatEnd: value === NEVER ? undefined : held.repeatEnd,
      }),
    },
    !!repeatType && {
      type: 'options',
      title: $t({ defaultMessage: '结束重复' }),
      value: repeatEnd === undefined ? NEVER : 'UNTIL',
      options: [
        { value: NEVER, label: $t({ defaultMessage: '永远不要' }) },
        { value: 'UNTIL', label: $t({ defaultMessage: '直到' }) },
      ],
      follow: (held, value) => ({ repeatEnd: value === NEVER ? undefined : (held.repeatEnd ?? '') }),
    },
    repeatEnd !== undefined && {
      type: 'date',
      title: $t({ defaultMessage: '直到' }),
      field: 'repeatEnd',
      required: true,
    },
  ],
  memberRows: () => [{ type: 'switch', title: $t({ defaultMessage: '会员仅参与一次' }), field: 'cardOnce' }],

  otherRows: (order) => [
    {
      type: 'number',
      title: $t({ defaultMessage: '活动总量限制' }),
      field: 'totalLimit',
      precision: 3,
      help: $t({ defaultMessage: '0表示不限制' }),
    },
    {
      type: 'switch',
      title: $t({ defaultMessage: '可与折扣券同时使用' }),
      value: order.commonConfig?.specialPriceWithDiscountCoupon ?? false,
      follow: ({ commonConfig }, specialPriceWithDiscountCoupon) => ({
        commonConfig: { ...commonConfig, specialPriceWithDiscountCoupon },
      }),
    },
    { type: 'switch', title: $t({ defaultMessage: '不参与支付折扣' }), field: 'disablePayDiscount' },
  ],

  headFacts: repeatFacts,
  memberFacts: (order) => [onceFact(order)],
  facts: (order) => [
    [$t({ defaultMessage: '活动总量限制' }), limitText(order.totalLimit, 0)],
    !hasPrices(order) && [$t({ defaultMessage: '折扣率' }), explainedRate(order.discount)],
  ],
  lineFigures: ({ posVariant, specialPrice, memberSpecialPrice, billLimit }, order) => [
    [$t({ defaultMessage: '标准价(元)' }), priceText(posVariant.itemRegularPrice)],
    [$t({ defaultMessage: '促销价(元)' }), priceText(priceIn({ posVariant, specialPrice }, order))],
    order.memberSpecialPrice && [$t({ defaultMessage: '会员特价' }), priceText(memberSpecialPrice)],
    [$t({ defaultMessage: '每单限量' }), limitText(billLimit)],
  ],
  stopsLines: isForSingleGoods,
});
