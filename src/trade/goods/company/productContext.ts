import type { SessionState } from '#/services/session/session';
import { ARCHIVE, mayInBase } from '#/trade/goods/company/baseRights';
import type { GeneratedCodes, ProductSettingParams } from '#/trade/goods/company/companyGoods';

/** What the rows and the checks of a record depend on beside the record. */
export interface ProductContext {
  settings: ProductSettingParams;
  session: Pick<SessionState, 'user' | 'setting' | 'unionUser'>;
  /** The record is applied for, under rights of its own. */
  itemApplication?: boolean;
  /** What the goods centre would call the next product of the category. */
  autoCode?: GeneratedCodes;
}

export type ProductPriceKind = '零售价' | '进货价' | '配送价' | '批发价';

/** Each kind of price has a right to see it and one to change it, and applications have their own. */
export const mayPrice = (
  kind: ProductPriceKind,
  act: '查询' | '编辑',
  { itemApplication }: Pick<ProductContext, 'itemApplication'>,
): boolean => mayInBase(`${itemApplication ? '档案设置-新品申请' : ARCHIVE}${kind}-${act}`);
