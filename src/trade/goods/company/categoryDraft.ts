import { joinChanges } from '#/documents/readAgain';
import { $t } from '#/services/text/intl';
import type { ProductCategory } from '#/trade/goods/company/companyGoods';
import {
  type CategoryForm,
  createCategory,
  getCategoryList,
  updateCategory,
} from '#/trade/goods/company/newGoodsInfoService';

/** A category in its editor. */
export interface CategoryDraft extends Partial<ProductCategory> {
  parent_category?: ProductCategory;
}

/** Returns a category for its editor. */
export const categoryDraft = (category: ProductCategory, all: readonly ProductCategory[]): CategoryDraft => ({
  ...category,
  parent_category: all.find(({ id }) => String(id) === String(category.parent_id)),
});

export function categoryDraftProblem(draft: CategoryDraft): string | undefined {
  if (!draft.category_code) return $t({ defaultMessage: '请输入类别代码' });
  if (!draft.category_name) return $t({ defaultMessage: '请输入类别名称' });
  if (!draft.pinyin) return $t({ defaultMessage: '请输入速记码' });
  return draft.id && draft.parent_category?.id === draft.id
    ? $t({ defaultMessage: '不能选择当前类别本身作为上级类别' })
    : undefined;
}

const categoryForm = ({ parent_category: upper, ...draft }: CategoryDraft): CategoryForm => ({
  ...draft,
  category_code: draft.category_code ?? '',
  category_name: draft.category_name ?? '',
  parent_id: upper?.id,
  level: (upper?.level ?? 0) + 1,
  client_over_center_inventory_qty: !!draft.client_over_center_inventory_qty,
});

/** Creates a category, or saves the fields that were changed since it was `opened`. */
export async function saveCategoryDraft(opened: CategoryDraft, held: CategoryDraft): Promise<unknown> {
  if (!held.id) return createCategory(categoryForm(held));
  const all = await getCategoryList({ keyword: '' });
  const now = all.find(({ id }) => id === held.id);
  if (!now) throw new Error($t({ defaultMessage: '类别已被删除' }));
  const joined = await joinChanges(
    { opened, held, now: categoryDraft(now, all) },
    {
      facts: ({ category_name, pinyin, parent_category }) => [
        [$t({ defaultMessage: '上级类别' }), parent_category?.category_name],
        [$t({ defaultMessage: '类别名称' }), category_name],
        [$t({ defaultMessage: '速记码' }), pinyin],
      ],
    },
  );
  return updateCategory(categoryForm(joined));
}
