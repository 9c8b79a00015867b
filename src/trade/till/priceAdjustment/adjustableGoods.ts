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

/** The one branch that an adjustment is for. */
const onlyBranch = ({ appliedBranches }: Applied): number | undefined =>
  appliedBranches.length === 1 ? appliedBranches[0]!.branchNum : undefined;

/** Whose prices and costs are shown: those of the only branch, or of the user's own. */
export const shownBranch = (adjustment: Applied): number => onlyBranch(adjustment) ?? getSession().user.branchNum;
export const isForHeadOffice = (adjustment: Applied): boolean => onlyBranch(adjustment) === HEAD_OFFICE;

/** What every question for goods says about the adjustment. */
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

/** Opens the line of a product that was pressed or scanned. It is kept once it is confirmed. */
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
