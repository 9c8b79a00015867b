import { getItemsByField } from '#/services/goods/goodsService';
import { product } from '#/services/numbers/round';
import { HEAD_OFFICE } from '#/services/platform/appConstants';
import { may } from '#/services/rights/may';
import { getSession } from '#/services/session/session';
import { $t } from '#/services/text/intl';
import { isGraded } from '#/trade/goods/pickGrade';
import { isNotQzBranchCenter, marginRate } from '#/trade/till/costSide';
import { boundsOf } from '#/trade/till/grades';
import type { PriceAdjustmentLine } from '#/trade/till/priceAdjustment/priceAdjustment';

/** The rights that show what goods cost, and the documents whose prices each of them opens. */
const SEES_PURCHASE = ['调入价查看', '收货单价查看', '商品档案配送价查询'];
const SEES_TRANSFER = ['配送价查看', '商品档案配送价查询'];
const SOURCES = [
  ['收货单', ['收货单价查看']],
  ['调入单', ['调入价查看', '商品档案配送价查询']],
  ['生产入库单', ['生产入库单查询']],
] as const;

const holds = (rights: readonly string[]): boolean => may([...rights]);

/** What a product costs the branch, in the unit of the line. */
export interface Cost {
  name: string;
  price: number;
  isHidden: boolean;
}

interface KnownCosts {
  lastInPrice?: number;
  /** Empty where nothing is known. Left out for those who may not see costs at all. */
  costs?: Cost[];
  bounds: ReturnType<typeof boundsOf>;
}

/** Reads what the product of a line costs at a branch, and what its record allows today. */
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
  return {
    lastInPrice,
    costs: holds([...SEES_PURCHASE, ...SEES_TRANSFER]) ? costs : undefined,
    // A line that was saved doesn't say what its product allows.
    bounds: goods ? boundsOf(goods, grade) : { itemMinPrice: line.itemMinPrice, itemMaxPrice: line.itemMaxPrice },
  };
}

/** What is expected to be left of a price, in percent of it. */
export function expectedMargin(price: number, cost: Cost | undefined): string {
  if (!cost) return '---';
  if (cost.isHidden) return '***';
  return price ? marginRate(price, cost.price) : '0.00%';
}
