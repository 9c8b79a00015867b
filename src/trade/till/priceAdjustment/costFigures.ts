import { getItemsByField } from '#/services/goods/goodsService';
import { product } from '#/services/numbers/round';
import { HEAD_OFFICE } from '#/services/platform/appConstants';
import { may } from '#/services/rights/may';
import { getSession } from '#/services/session/session';
import { $t } from '#/services/text/intl';
import { isGraded } from '#/trade/goods/pickGrade';
import { boundsOf } from '#/trade/till/grades';
import type { PriceAdjustmentLine } from '#/trade/till/priceAdjustment/priceAdjustment';
import { isNotQzBranchCenter, marginRate } from '#/trade/till/priceTexts';

/** Rights that show costs. `SOURCES` holds those for the last price in each kind of document. */
const SEES_PURCHASE = ['调入价查看', '收货单价查看', '商品档案配送价查询'];
const SEES_TRANSFER = ['配送价查看', '商品档案配送价查询'];
const SOURCES = [
  ['收货单', ['收货单价查看']],
  ['调入单', ['调入价查看', '商品档案配送价查询']],
  ['生产入库单', ['生产入库单查询']],
] as const;

const holds = (rights: readonly string[]): boolean => may([...rights]);

/** A cost of the product for the branch, in the unit of the line. */
export interface Cost {
  name: string;
  price: number;
  isHidden: boolean;
}

interface KnownCosts {
  lastInPrice?: number;
  /** Empty without known costs. Absent for users who may not see costs. */
  costs?: Cost[];
  bounds: ReturnType<typeof boundsOf>;
}

/** Reads the costs of a line's product at a branch, and the limits of its price. */
export async function readCosts(line: PriceAdjustmentLine, branchNum: number): Promise<KnownCosts> {
  const [goods] = await getItemsByField(
    '',
    {
      offset: 0,
      limit: 1,
      itemNumString: String(line.itemNum),
      queryLatestInPrice: true,
      queryTransferPrice: true,
      lastPriceType: SOURCES.flatMap(([source, rights]) => (holds(rights) ? source : [])).join(','),
      branchNum,
      centerBranchNum: getSession().user.centerBranchNum,
      queryFindItemGrade: true,
    },
    [
      'itemBranchTransferPrice',
      'itemLatestInPrice',
      'itemTransferPrice',
      'posItemGrades',
      'itemMinPrice',
      'itemMaxPrice',
    ].join(','),
  );
  const grade =
    goods && isGraded(goods)
      ? goods.posItemGrades?.find(({ itemGradeNum }) => itemGradeNum === line.itemGradeNum)
      : undefined;
  const inUnit = (price: number | null | undefined) =>
    typeof price === 'number' ? product(price, grade?.itemGradeRate || 1) : undefined;
  const lastInPrice = inUnit(goods?.itemLatestInPrice);
  const transferPrice = inUnit(branchNum === HEAD_OFFICE ? goods?.itemTransferPrice : goods?.itemBranchTransferPrice);

  const isSecret = isNotQzBranchCenter();
  const known: [string, number | undefined, readonly string[]][] = [
    [$t({ defaultMessage: '最近进价' }), lastInPrice, SEES_PURCHASE],
    [$t({ defaultMessage: '配送价' }), transferPrice, SEES_TRANSFER],
  ];
  const costs = known.flatMap(([name, price, rights]) =>
    price === undefined ? [] : [{ name, price, isHidden: isSecret || !holds(rights) }],
  );
  const limits = goods && boundsOf(goods, grade);
  return {
    lastInPrice,
    costs: holds([...SEES_PURCHASE, ...SEES_TRANSFER]) ? costs : undefined,
    // Saved lines don't contain the limits of their product.
    bounds: {
      itemMinPrice: line.itemMinPrice ?? limits?.itemMinPrice,
      itemMaxPrice: line.itemMaxPrice ?? limits?.itemMaxPrice,
    },
  };
}

/** Returns the expected margin, in percent of the price. */
export function expectedMargin(price: number, cost: Cost | undefined): string {
  if (!cost) return '---';
  if (cost.isHidden) return '***';
  return price ? marginRate(price, cost.price) : '0.00%';
}
