import type { GoodsInfoItem } from '#/services/goods/goodsInfo';
import { getSession } from '#/services/session/session';
import { $t } from '#/services/text/intl';
import { yesOrNo } from '#/services/text/yesOrNo';

/** A fact whose value may be missing in the record. */
export type MaybeFact = readonly [label: string, value: string | number | undefined];

type Known = readonly [label: string, value: string | number];

export interface FactGroup {
  title: string;
  facts: Known[];
}

const isKnown = (fact: MaybeFact): fact is Known => fact[1] !== undefined && fact[1] !== '';

/** Returns the facts of a record in groups, without missing values. */
export const factSheet = (groups: readonly (readonly [title: string, facts: readonly MaybeFact[]])[]): FactGroup[] =>
  groups.map(([title, facts]) => ({ title, facts: facts.filter(isKnown) })).filter(({ facts }) => facts.length > 0);

interface States {
  isNotSold?: boolean;
  isNotBought?: boolean;
  /** 0 for active goods; other numbers are dormant. */
  status?: number;
  isWeighed?: boolean;
  isBargained?: boolean;
  earnsPoints?: boolean;
  isDiscounted?: boolean;
}

export const stateFacts = (of: States): MaybeFact[] => [
  [$t({ defaultMessage: '是否停售' }), yesOrNo(of.isNotSold)],
  [$t({ defaultMessage: '是否停购' }), yesOrNo(of.isNotBought)],
  [$t({ defaultMessage: '是否休眠' }), yesOrNo(of.status)],
  [$t({ defaultMessage: '是否称重' }), yesOrNo(of.isWeighed)],
  [$t({ defaultMessage: '是否议价' }), yesOrNo(of.isBargained)],
  [$t({ defaultMessage: '是否积分' }), yesOrNo(of.earnsPoints)],
  [$t({ defaultMessage: '是否折扣' }), yesOrNo(of.isDiscounted)],
];

/** Returns the states of a record of head office as facts. */
export const recordStateFacts = (item: Omit<GoodsInfoItem, 'posItemGrades'>): MaybeFact[] =>
  stateFacts({
    isNotSold: item.itemSaleCeaseFlag,
    isNotBought: item.itemStockCeaseFlag,
    status: item.itemStatus,
    isWeighed: item.itemWeightFlag,
    isBargained: item.itemPosChangePriceFlag,
    earnsPoints: item.itemPointActived,
    isDiscounted: item.itemDiscounted,
  });

/** Returns a unit with the number of base units in it: "箱 = 10公斤". The base unit stands alone. */
export const unitFact = (name: string | undefined, rate: number | undefined, base = ''): string | undefined =>
  name && (name === base ? name : `${name} = ${rate ?? 1}${base}`);

/** The prices of a product as texts, in the order of the list. */
interface Prices {
  regular?: string;
  level2?: string;
  level3?: string;
  level4?: string;
  lowest?: string;
  highest?: string;
  cost?: string;
  transfer?: string;
  wholesale?: string;
  wholesale2?: string;
  wholesale3?: string;
  wholesale4?: string;
}

/** Returns the prices as facts. Of the further sale prices only those that the user wants to see. */
export function priceFacts(of: Prices): MaybeFact[] {
  const { level2Price, level3Price, level4Price } = getSession().preferences;
  return [
    [$t({ defaultMessage: '标准售价' }), of.regular],
    [$t({ defaultMessage: '售价2' }), level2Price ? of.level2 : undefined],
    [$t({ defaultMessage: '售价3' }), level3Price ? of.level3 : undefined],
    [$t({ defaultMessage: '售价4' }), level4Price ? of.level4 : undefined],
    [$t({ defaultMessage: '最低售价' }), of.lowest],
    [$t({ defaultMessage: '最高售价' }), of.highest],
    [$t({ defaultMessage: '进货价' }), of.cost],
    [$t({ defaultMessage: '配送价' }), of.transfer],
    [$t({ defaultMessage: '批发价' }), of.wholesale],
    [$t({ defaultMessage: '批发价2' }), of.wholesale2],
    [$t({ defaultMessage: '批发价3' }), of.wholesale3],
    [$t({ defaultMessage: '批发价4' }), of.wholesale4],
  ];
}
