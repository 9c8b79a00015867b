import { GRADED } from '#/services/goods/gradeOver';
import type { SessionState } from '#/services/session/session';
import { withGoodsBaseUnit, withOnlyUnit } from '#/trade/goods/goodsUnits';
import { type GoodsDraft, type GrossBase, grossBaseOf } from '#/trade/goods/record/goodsDraft';
import { applicationPrices, archivePrices, type PriceRules } from '#/trade/goods/record/goodsPrices';
import { withType } from '#/trade/goods/record/goodsTypes';

type Edit<Value> = (draft: GoodsDraft, value: Value) => Partial<GoodsDraft>;

/** In what head office's records and the applications of the shops differ while they are edited. */
interface GoodsRules {
  prices: PriceRules;
  unit: Edit<string>;
  type: Edit<number>;
  /** Pickers do not offer to add a supplier, a unit or a department. */
  from?: 'applyGoods';
  /** How the shops deal with another supplier, until somebody says so. Unless given, only agreements end. */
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

/** What the rows of the form depend on beside the record. */
export interface GoodsFormContext {
  rules: GoodsRules;
  session: Pick<SessionState, 'user' | 'setting' | 'unionUser'>;
}

export const baseIn = ({ session }: GoodsFormContext): GrossBase => grossBaseOf(session.setting);
