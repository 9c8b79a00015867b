import { ConfirmFooter } from '#/components/button/ConfirmFooter';
import { useRequest } from '#/components/hooks/useRequest';
import type { SwipeAction } from '#/components/list/SwipeRow';
import { confirm } from '#/components/overlay/ask';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';
import { DELETE_CATEGORIES, EDIT_CATEGORIES, mayInBase } from '#/trade/goods/company/baseRights';
import { CategorySearch } from '#/trade/goods/company/CategorySearch';
import { categoryDraft } from '#/trade/goods/company/categoryDraft';
import type { ProductCategory } from '#/trade/goods/company/companyGoods';
import { deleteCategoryById } from '#/trade/goods/company/newGoodsInfoService';
import { useNewCategory } from '#/trade/goods/company/useNewCategory';

/** Shows the categories of the company's goods, which can be edited. */
function CategoryList({ navigation }: ScreenProps) {
  const add = useNewCategory();
  const mayEdit = mayInBase(EDIT_CATEGORIES);
  const { run: remove } = useRequest(deleteCategoryById, {
    onSuccess: () =>
      navigation.navigate('setting-center/goods-category/result', {
        type: 'success',
        title: $t({ defaultMessage: '删除商品分类成功' }),
      }),
  });

  const askToRemove = async ({ id, category_name: name }: ProductCategory) => {
    const question = $t({ defaultMessage: '是否确认删除分类【{name}】？' }, { name });
    if (await confirm(question, { ok: $t({ defaultMessage: '确认' }) })) void remove({ id });
  };
  const actionsOf = (category: ProductCategory, all: readonly ProductCategory[]): SwipeAction[] => {
    const edit = () =>
      navigation.navigate('setting-center/goods-category/edit', { category: categoryDraft(category, all) });
    return [
      { text: $t({ defaultMessage: '编辑' }), type: 'info', disabled: !mayEdit, onPress: edit },
      {
        text: $t({ defaultMessage: '删除' }),
        disabled: !mayInBase(DELETE_CATEGORIES),
        onPress: () => void askToRemove(category),
      },
    ];
  };

  return (
    <CategorySearch
      navigation={navigation}
      actionsOf={actionsOf}
      footer={
        <ConfirmFooter disabled={!mayEdit} onPress={add}>
          {$t({ defaultMessage: '新建' })}
        </ConfirmFooter>
      }
    />
  );
}

export const StackScreen = defineScreen({
  name: 'setting-center/goods-category/list',
  component: CategoryList,
  options: { title: $t({ defaultMessage: '商品类别' }) },
});
