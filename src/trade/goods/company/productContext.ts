import { eitherRight, may } from '#/services/rights/may';
import type { SessionState } from '#/services/session/session';
import { ARCHIVE } from '#/trade/goods/company/baseRights';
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

/**
 * Returns whether the user may view or change a kind of price. Applications have their own rights, except at companies
 * on the older interface.
 */
export function mayPrice(
  kind: ProductPriceKind,
  act: '查询' | '编辑',
  { itemApplication }: Pick<ProductContext, 'itemApplication'> = {},
): boolean {
  const older = `商品档案${kind === '进货价' && act === '查询' ? '进货价格查看' : `${kind}${act}`}`;
  return may(eitherRight(older, `${itemApplication ? '档案设置-新品申请' : ARCHIVE}${kind}-${act}`, 'BASE_MIX'));
}
