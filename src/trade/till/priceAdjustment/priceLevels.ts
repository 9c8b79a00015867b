import { $t } from '#/services/text/intl';

/** The price levels, with the fields of a line for the new and the old price. */
export const LEVEL_FIELDS = {
  LEVEL_1: ['regularPrice', 'oriRegularPrice'],
  LEVEL_2: ['level2Price', 'oriLevel2Price'],
  LEVEL_3: ['level3Price', 'oriLevel3Price'],
  LEVEL_4: ['level4Price', 'oriLevel4Price'],
  MIN: ['minPrice', 'oriMinPrice'],
  MAX: ['maxPrice', 'oriMaxPrice'],
} as const;
export type PriceLevel = keyof typeof LEVEL_FIELDS;
/** Levels of sale prices. The other levels are limits. */
export const SALE_LEVELS = ['LEVEL_1', 'LEVEL_2', 'LEVEL_3', 'LEVEL_4'] as const satisfies PriceLevel[];
export const PRICE_LEVELS = Object.keys(LEVEL_FIELDS) as PriceLevel[];

export type ReturnType = 'BEFORE_ADJ' | 'BY_POS_ITEM' | 'BY_POS_ITEM_FLOAT';
export type NoticeTime = 'AUDIT' | 'EFFECTIVE';
export type PriceAdjustmentPhase = 'CREATED' | 'AUDITED' | 'CANCELED';

export const levelNames = (): Record<PriceLevel, string> => ({
  LEVEL_1: $t({ defaultMessage: '标准售价' }),
  LEVEL_2: $t({ defaultMessage: '售价2' }),
  LEVEL_3: $t({ defaultMessage: '售价3' }),
  LEVEL_4: $t({ defaultMessage: '售价4' }),
  MIN: $t({ defaultMessage: '最低售价' }),
  MAX: $t({ defaultMessage: '最高售价' }),
});
export const noticeNames = (): Record<NoticeTime, string> => ({
  AUDIT: $t({ defaultMessage: '审核通过', description: 'state' }),
  EFFECTIVE: $t({ defaultMessage: '调价生效' }),
});
/** The prices that apply after the new ones have expired. */
export const returnTypeNames = (): Record<ReturnType, string> => ({
  BEFORE_ADJ: $t({ defaultMessage: '按调整前价格' }),
  BY_POS_ITEM: $t({ defaultMessage: '按当前商品档案价格' }),
  BY_POS_ITEM_FLOAT: $t({ defaultMessage: '随商品档案价格变动' }),
});

export const chosenNames = <Value extends string>(names: Record<Value, string>, values: readonly Value[]): string =>
  values.map((value) => names[value]).join($t({ defaultMessage: '、' }));
