import { useHeaderActions } from '#/components/header/useHeaderActions';
import { closeScreen } from '#/services/navigation/closeScreen';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';
import { EDIT_CATEGORIES, mayInBase } from '#/trade/goods/company/baseRights';
import { CategorySearch } from '#/trade/goods/company/CategorySearch';
import type { ProductCategory } from '#/trade/goods/company/companyGoods';
import { useNewCategory } from '#/trade/goods/company/useNewCategory';

export interface Params {
  value?: ProductCategory;
  onChange?: (category: ProductCategory) => void;
}

/** Chooses the category of a product. */
function Categories({ navigation, route }: ScreenProps<Params>) {
  const { value, onChange } = route.params ?? {};
  const add = useNewCategory('setting-center/new-goods-info/categories');
  useHeaderActions(
    navigation,
    mayInBase(EDIT_CATEGORIES) ? [{ title: $t({ defaultMessage: '新增' }), onPress: add }] : undefined,
  );
  const press = (category: ProductCategory) => {
    if (category.id === value?.id) return;
    onChange?.(category);
    closeScreen(navigation, route);
  };
  return <CategorySearch navigation={navigation} chosen={value?.id} onPress={press} />;
}

export const StackScreen = defineScreen<Params>({
  name: 'setting-center/new-goods-info/categories',
  component: Categories,
  options: { title: $t({ defaultMessage: '商品类别' }) },
});
