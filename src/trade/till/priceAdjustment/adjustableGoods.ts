import { openLine } from '#/documents/openLine';
import { lineKey } from '#/services/documents/lineKey';
import type { GoodsQuery } from '#/services/goods/goodsService';
import type { GoodsRecord } from '#/services/goods/records';
import { HEAD_OFFICE } from '#/services/platform/appConstants';
import { getSession } from '#/services/session/session';
import { pickGrade } from '#/trade/goods/pickGrade';
import type { GoodsSwitches } from '#/trade/till/goodsSwitches';
import type { PriceAdjustmentDraft, PriceAdjustmentLine } from '#/trade/till/priceAdjustment/priceAdjustment';
import type { TillPriceAdjustment } from '#/trade/till/priceAdjustment/priceAdjustmentKind';
import { createTillPriceLine } from '#/trade/till/priceAdjustment/priceLines';

export const adjustmentSwitches: GoodsSwitches = { ingredients: 'filterComponentGoods', ceased: 'filterSaleCrease' };

type Applied = Pick<PriceAdjustmentDraft, 'appliedBranches'>;

/** Returns the only branch of an adjustment, or nothing if it has several. */
const onlyBranch = ({ appliedBranches }: Applied): number | undefined =>
  appliedBranches.length === 1 ? appliedBranches[0]!.branchNum : undefined;

/** Returns the branch whose prices and costs are shown: the only one of the adjustment, or the user's own. */
export const shownBranch = (adjustment: Applied): number => onlyBranch(adjustment) ?? getSession().user.branchNum;
export const isForHeadOffice = (adjustment: Applied): boolean => onlyBranch(adjustment) === HEAD_OFFICE;

/** Returns the parameters of every goods search for the adjustment. */
export const priceScope = (adjustment: Applied): GoodsQuery => {
  const { branchNum, appUserDepartment } = getSession().user;
  return {
    branchNum: shownBranch(adjustment),
    operateBranchNum: onlyBranch(adjustment) ?? HEAD_OFFICE,
    loginBranchNum: branchNum,
    itemDepartment: appUserDepartment,
    filterBranchItemPriceAdj: true,
  };
};

export const openTillPriceLine = ({ key: doc }: TillPriceAdjustment, item: PriceAdjustmentLine): void =>
  openLine('retail/pos-price-adjustment/detail', { item, doc });

/** Opens the line of a pressed or scanned product. It is stored when the user confirms it. */
export async function takePriced(adjustment: TillPriceAdjustment, goods: GoodsRecord, code?: string): Promise<void> {
  const picked = await pickGrade(goods, {
    title: code,
    branchNum: shownBranch(adjustment.get()),
    code,
    needsGradeCode: true,
    takesPlain: true,
  });
  if (!picked) return;
  const line = createTillPriceLine(picked);
  openTillPriceLine(adjustment, adjustment.get().details.find((held) => lineKey(held) === lineKey(line)) ?? line);
}
