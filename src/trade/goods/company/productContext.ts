import type { SessionState } from '#/services/session/session';
import { ARCHIVE, mayInBase } from '#/trade/goods/company/baseRights';
import type { GeneratedCodes, ProductSettingParams } from '#/trade/goods/company/companyGoods';

/** The data that rows and checks need in addition to the record. */
export interface ProductContext {
  settings: ProductSettingParams;
  session: Pick<SessionState, 'user' | 'setting' | 'unionUser'>;
  /** The record belongs to an application, which has its own rights. */
  itemApplication?: boolean;
  /** The next free code and barcode of the category. */
  autoCode?: GeneratedCodes;
}

export type ProductPriceKind = '零售价' | '进货价' | '配送价' | '批发价';

/** Returns whether the user may view or change a kind of price. Applications have their own rights. */
export const mayPrice = (
  kind: ProductPriceKind,
  act: '查询' | '编辑',
  { itemApplication }: Pick<ProductContext, 'itemApplication'>,
): boolean => mayInBase(`${itemApplication ? '档案设置-新品申请' : ARCHIVE}${kind}-${act}`);
