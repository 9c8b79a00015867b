import { processError } from '#/services/diagnostics/crashReport';
import { GRADED } from '#/services/goods/gradeOver';
import { isWholesaleClient } from '#/services/http/byUser';
import { round } from '#/services/numbers/round';
import { hasFeature } from '#/services/session/features';
import { getSession } from '#/services/session/session';
import type { Setting } from '#/services/session/setting';
import type { User } from '#/services/session/user';
import { getFatherItemByDetail, getWholesaleFatherItemByDetail } from '#/trade/requisition/requestGoodsService';
import { searchWholesaleGoods } from '#/trade/wholesale/wholesaleGoodsService';
import {
  createWholesaleLine,
  inGrade,
  isSameGoods,
  ordersByGrade,
  refreshed,
  type WholesaleGoods,
  type WholesaleLine,
} from '#/trade/wholesale/wholesaleLines';
import type { WholesaleOrder } from '#/trade/wholesale/wholesaleOrders';
import { atWholesalePolicyPrice } from '#/trade/wholesale/wholesalePrices';
import { ignoresStock } from '#/trade/wholesale/wholesaleQuantityRules';

/** The type of kits whose parts are chosen when they are ordered. */
export const ORDERED_KIT = 6;

/** Goods that are ordered together on one sheet: a kit with its parts, or graded goods with their grades. */
export interface Combination {
  main: WholesaleGoods;
  members: WholesaleGoods[];
  /** The numbers of all products that belong to it, including those that can't be ordered at present. */
  itemNums: readonly number[];
}

type OrderedBy = Pick<WholesaleOrder, 'clientFid' | 'storehouseNum' | 'details'>;

/** Whether the goods may belong to a combination. Only the back office knows if they do. */
export const mayCombine = ({ itemType }: Pick<WholesaleGoods, 'itemType'>, setting: Setting, user: User): boolean =>
  setting.kitItemByFatherItemRequest || (itemType === GRADED && ordersByGrade(user));

/** Returns the kit that a product belongs to, followed by its parts. */
export const familyOf = (itemNum: number): Promise<number[]> =>
  isWholesaleClient() ? getWholesaleFatherItemByDetail({ itemNum }) : getFatherItemByDetail(itemNum);

const scopeOf = ({ clientFid, storehouseNum }: OrderedBy) => {
  const { setting, user } = getSession();
  return {
    clientFid,
    branchNum: user.branchNum,
    centerBranchNum: user.branchNum,
    querySource: '批发商城',
    queryCategoryParam: !ignoresStock(setting, user),
    ...(isWholesaleClient() ? { itemWholesaleFlag: true, queryWholesaleParameter: true } : { storehouseNum }),
  };
};

/** Reports a grade whose price differs from its line, which is a fault in the product records. */
function reportPrices(line: WholesaleLine, main: WholesaleGoods): void {
  const { bookCode } = getSession().user;
  const grade = main.posItemGrades?.find(({ itemGradeCode }) => itemGradeCode === line.itemCode);
  if (!grade || !hasFeature('wholesaleGradePrice', bookCode)) return;
  const [ofGrade, ofLine] = [inGrade(main, grade), line].map((each) => round(each.itemWholesalePrice ?? 0, 2));
  if (ofGrade === ofLine) return;
  const title = `${bookCode}账套批发分级商品价格异常`;
  const { itemNum, itemGradeNum } = line;
  processError(new Error(title), title, { itemNum, itemGradeNum, ofGrade, ofLine });
}

async function gradesOf(line: WholesaleLine, order: OrderedBy): Promise<Combination | null> {
  const asked = { ...scopeOf(order), findItemGrade: true, itemWholesaleFlag: undefined };
  const [main] = await searchWholesaleGoods('', 1, 1, { ...asked, itemNumString: String(line.itemNum) });
  if (!main?.posItemGrades?.length) return null;
  reportPrices(line, main);
  return { main, members: main.posItemGrades.map((grade) => inGrade(main, grade)), itemNums: [main.itemNum] };
}

/** Returns the goods that are ordered together with those of a line, or null if there are none. */
export async function findCombination(line: WholesaleLine, order: OrderedBy): Promise<Combination | null> {
  if (line.itemType === GRADED && ordersByGrade(getSession().user)) return gradesOf(line, order);
  const [kit, ...parts] = await familyOf(line.itemNum);
  if (!kit) return null;
  const scope = scopeOf(order);
  const [[main], members] = await Promise.all([
    searchWholesaleGoods('', 1, 1, { ...scope, itemWholesaleFlag: undefined, itemNumString: String(kit) }),
    searchWholesaleGoods('', 1, 100_000, { ...scope, itemNumString: parts.join(',') }),
  ]);
  return main ? { main, members, itemNums: parts } : null;
}

/**
 * Returns a line for each member: the order's own with current limits, or a new one. Ordered members that can't be
 * ordered any more follow, so that they can be reduced or removed.
 */
export function memberLines({ members, itemNums }: Combination, { details }: OrderedBy): WholesaleLine[] {
  const { setting, user } = getSession();
  const offered = members.map((goods) => {
    const held = details.find((line) => isSameGoods(line, goods));
    return held ? refreshed(held, goods) : atWholesalePolicyPrice(createWholesaleLine(goods, setting, user));
  });
  const isGone = (line: WholesaleLine) => !members.some((goods) => isSameGoods(line, goods));
  return [...offered, ...details.filter((line) => itemNums.includes(line.itemNum) && isGone(line))];
}
