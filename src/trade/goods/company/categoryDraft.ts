import { $t } from '#/services/text/intl';
import type { ProductCategory } from '#/trade/goods/company/companyGoods';
import type { CategoryForm } from '#/trade/goods/company/newGoodsInfoService';

/** A category in its editor. */
export interface CategoryDraft extends Partial<ProductCategory> {
  parent_category?: ProductCategory;
}

export function categoryDraftProblem(draft: CategoryDraft): string | undefined {
  if (!draft.category_code) return $t({ defaultMessage: '请输入类别代码' });
  if (!draft.category_name) return $t({ defaultMessage: '请输入类别名称' });
  if (!draft.pinyin) return $t({ defaultMessage: '请输入速记码' });
  return draft.id && draft.parent_category?.id === draft.id
    ? $t({ defaultMessage: '不能选择当前类别本身作为上级类别' })
    : undefined;
}

export const categoryForm = ({ parent_category: upper, ...draft }: CategoryDraft): CategoryForm => ({
  ...draft,
  category_code: draft.category_code ?? '',
  category_name: draft.category_name ?? '',
  parent_id: upper?.id,
  level: (upper?.level ?? 0) + 1,
  client_over_center_inventory_qty: !!draft.client_over_center_inventory_qty,
});
