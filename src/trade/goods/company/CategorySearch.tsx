import { type ComponentProps, type ReactNode, useState } from 'react';
import { useDebounce } from '#/components/hooks/useDebounce';
import { useLoad } from '#/components/hooks/useLoad';
import { useReturn } from '#/components/hooks/useReturn';
import { SearchBar } from '#/components/list/SearchBar';
import { Loaded } from '#/components/page/Loaded';
import { Page } from '#/components/page/Page';
import { useUnsureSaves } from '#/documents/unsureSaves';
import type { ScreenNavigation } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';
import { CategoryTree } from '#/trade/goods/company/CategoryTree';
import { findCategories } from '#/trade/goods/company/categories';
import type { ProductCategory } from '#/trade/goods/company/companyGoods';

interface Props extends Omit<ComponentProps<typeof CategoryTree>, 'categories' | 'startsOpen' | 'actionsOf'> {
  navigation: ScreenNavigation;
  actionsOf?: (
    category: ProductCategory,
    all: readonly ProductCategory[],
  ) => ReturnType<NonNullable<ComponentProps<typeof CategoryTree>['actionsOf']>>;
  footer?: ReactNode;
}

/** The company's categories with a search bar. The goods centre runs the search. */
export function CategorySearch({ navigation, actionsOf, footer, ...tree }: Props) {
  const [keyword, setKeyword] = useState('');
  const search = useDebounce(setKeyword, 300);
  const categories = useLoad(() => findCategories(keyword), [keyword]);
  useReturn(navigation, () => void categories.reload());
  useUnsureSaves(() => void categories.reload());
  return (
    <Page>
      <SearchBar placeholder={$t({ defaultMessage: '输入类别名称 | 代码 | 速记码查询' })} onChange={search} />
      <Loaded from={categories}>
        {(found) => (
          <>
            <CategoryTree
              {...tree}
              startsOpen
              categories={found}
              actionsOf={actionsOf && ((category) => actionsOf(category, found))}
            />
            {footer}
          </>
        )}
      </Loaded>
    </Page>
  );
}
