import { useState } from 'react';
import { useDebounce } from '#/components/hooks/useDebounce';
import { useLoad } from '#/components/hooks/useLoad';
import { SearchBar } from '#/components/list/SearchBar';
import { Loaded } from '#/components/page/Loaded';
import { Page } from '#/components/page/Page';
import { closeScreen } from '#/services/navigation/closeScreen';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';
import { mentions } from '#/services/text/mentions';
import { CategoryTree } from '#/trade/goods/company/CategoryTree';
import { withoutBelow, withUppers } from '#/trade/goods/company/categories';
import type { ProductCategory } from '#/trade/goods/company/companyGoods';
import { getCategoryList } from '#/trade/goods/company/newGoodsInfoService';

export interface Params {
  value?: ProductCategory;
  /** The id of the category whose parent is chosen. */
  edited?: number;
  onChange?: (category: ProductCategory) => void;
}

/** Chooses the parent of a category. */
function UpperCategories({ navigation, route }: ScreenProps<Params>) {
  const { value, edited, onChange } = route.params ?? {};
  const [text, setText] = useState('');
  const search = useDebounce(setText, 100);
  const categories = useLoad(async () => withoutBelow(edited, await getCategoryList({ keyword: '' })));
  const press = (category: ProductCategory) => {
    if (category.id === value?.id) return;
    onChange?.(category);
    closeScreen(navigation, route);
  };
  const found = (all: ProductCategory[]) =>
    text
      ? withUppers(
          all.filter(({ category_name }) => mentions(text, category_name)),
          all,
        )
      : all;
  return (
    <Page>
      <SearchBar placeholder={$t({ defaultMessage: '输入类别名称查询' })} onChange={search} />
      <Loaded from={categories}>
        {(all) => (
          <CategoryTree
            // A new search starts at the top, and opens all found categories.
            key={text}
            startsOpen={!!text}
            categories={found(all)}
            chosen={value?.id}
            onPress={press}
          />
        )}
      </Loaded>
    </Page>
  );
}

export const StackScreen = defineScreen<Params>({
  name: 'setting-center/goods-category/categories',
  component: UpperCategories,
  options: { title: $t({ defaultMessage: '商品类别' }) },
});
