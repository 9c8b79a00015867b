import { backOffice } from '#/services/http/calls';
import { eitherRight } from '#/services/rights/may';
import { getSession } from '#/services/session/session';
import { $t } from '#/services/text/intl';
import { getRowItemKey, type PosVariantNum } from '#/trade/till/posVariant';

const retail = backOffice('/vireon-retail/quorix.retail.business.', 'result');

/** Null inherits the setting of the master record. */
type Inherited<Value> = Value | null;

/** Whether a price can be changed: only by head office, yes or no. */
export type PriceAdjuster = 'CENTER' | 'TRUE' | 'FALSE';

interface PosVariant extends PosVariantNum {
  item_type: string;
  item_code?: string;
  item_barcode?: string;
  item_name: string;
  item_spec?: string;
  item_unit?: string;
  item_category?: string;
}

/** The settings for selling a product or a grade at a branch. */
export interface BranchItemAttribute {
  branch_num: number;
  branch_name: string;
  pos_variant: PosVariant;
  store_matrix_manage?: boolean | '' | null;
  store_matrix_sale_flag?: Inherited<boolean>;
  store_matrix_pos_change_price_flag?: Inherited<boolean>;
  store_matrix_sale_no_store_item?: Inherited<boolean>;
  store_matrix_price_adj?: Inherited<PriceAdjuster | 'NONE' | ''>;
  store_matrix_pos_discount?: Inherited<boolean>;
  store_matrix_package_actived?: Inherited<boolean>;
  item_label_branches?: { item_label_num: number; item_label_name: string }[] | null;
  store_matrix_extend1?: string | null;
  store_matrix_extend2?: string | null;
  store_matrix_extend3?: string | null;
}

interface AttributeQuery {
  /** "NONE" and null find all goods. */
  store_matrix_price_adj: PriceAdjuster | 'NONE';
  store_matrix_pos_discount: Inherited<boolean>;
  item_nums: readonly number[];
  item_category_codes: readonly string[];
  item_departments: readonly string[];
  branch_nums: readonly number[];
  login_branch_num: number;
  page_number: number;
  page_size: number;
}
const branchItemPageAttribute = retail.postList<BranchItemAttribute, AttributeQuery>('branchitem.pageattribute', {
  keepsNulls: true,
});

type Asked = Pick<AttributeQuery, 'item_category_codes' | 'page_number' | 'page_size'> & Partial<AttributeQuery>;

/** Reads the settings for goods of the user's branch. */
export function findAttributes(asked: Asked): Promise<BranchItemAttribute[]> {
  const { branchNum, appUserDepartment } = getSession().user;
  return branchItemPageAttribute({
    store_matrix_price_adj: 'NONE',
    store_matrix_pos_discount: null,
    item_nums: [],
    item_departments: appUserDepartment ? appUserDepartment.split(',') : [],
    branch_nums: [branchNum],
    login_branch_num: branchNum,
    ...asked,
  });
}

/** Reads a listed row again. The search needs the category of the goods. */
export async function readAttribute(
  { branch_num, pos_variant }: BranchItemAttribute,
  category: string,
): Promise<BranchItemAttribute> {
  const found = await findAttributes({
    branch_nums: [branch_num],
    item_nums: [pos_variant.item_num],
    item_category_codes: [category],
    page_number: 1,
    page_size: 1000,
  });
  const row = found.find((each) => getRowItemKey(each.pos_variant) === getRowItemKey(pos_variant));
  if (!row) throw new Error($t({ defaultMessage: '商品已变化，请返回后刷新' }));
  return row;
}

export const EDIT_ATTRIBUTES = eitherRight('零售门店商品属性编辑', '经营管理-门店商品管理-零售门店商品属性-编辑');
/** Saves the record with the user's changes. Goods and labels are sent as numbers. */
export const branchItemUpdateAttribute = retail.post<void, BranchItemAttribute>('branchitem.updateattribute', {
  right: EDIT_ATTRIBUTES,
  write: ({ pos_variant: { item_num, item_grade_num }, item_label_branches: labels, ...settings }) => ({
    ...settings,
    pos_variant_num: { item_num, item_grade_num },
    ...(labels && { item_label_nums: labels.map(({ item_label_num }) => item_label_num) }),
  }),
});
