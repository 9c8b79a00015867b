import { GRADED } from '#/services/goods/gradeOver';
import type { SessionState } from '#/services/session/session';
import { withGoodsBaseUnit, withOnlyUnit } from '#/trade/goods/goodsUnits';
import { type GoodsDraft, type GrossBase, grossBaseOf } from '#/trade/goods/record/goodsDraft';
import { applicationPrices, archivePrices, type PriceRules } from '#/trade/goods/record/goodsPrices';
import { withType } from '#/trade/goods/record/goodsTypes';

type Edit<Value> = (draft: GoodsDraft, value: Value) => Partial<GoodsDraft>;

/** The differences between editing records of head office and applications of shops. */
interface GoodsRules {
  prices: PriceRules;
  unit: Edit<string>;
  type: Edit<number>;
  /** Hides the buttons for adding a supplier, a unit or a department in pickers. */
  from?: 'applyGoods';
  /** The terms for a newly chosen supplier. Default: only the agreements are cleared. */
  dealings?: Partial<GoodsDraft>;
}

export const archiveRules = (base: GrossBase, branchProduct: string): GoodsRules => ({
  prices: archivePrices(base),
  unit: withGoodsBaseUnit,
  type: (draft, type) => withType(draft, type, branchProduct),
});

export const applicationRules = (
  base: GrossBase,
  branchProduct: string,
  dealings: Partial<GoodsDraft>,
): GoodsRules => ({
  prices: applicationPrices(base),
  unit: withOnlyUnit,
  type: (draft, type) => ({
    ...withType(type === GRADED ? { ...draft, itemSaleCeaseFlag: false } : draft, type, branchProduct),
    ...(type === GRADED && { itemSaleCeaseFlag: false }),
  }),
  from: 'applyGoods',
  dealings,
});

/** The data that form rows need in addition to the record. */
export interface GoodsFormContext {
  rules: GoodsRules;
  session: Pick<SessionState, 'user' | 'setting' | 'unionUser'>;
  /** The cost mode in the archive. New goods have none. */
  savedCostMode?: string;
}

export const baseIn = ({ session }: GoodsFormContext): GrossBase => grossBaseOf(session.setting);
