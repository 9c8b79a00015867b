import { Touchable } from '#/components/button/Touchable';
import { GoodsList } from '#/components/goods/GoodsList';
import { GoodsView } from '#/components/goods/GoodsView';
import { useHeaderActions } from '#/components/header/useHeaderActions';
import { useCategories } from '#/components/hooks/useCategories';
import { useFilter } from '#/components/hooks/useFilter';
import { Page } from '#/components/page/Page';
import { goodsField } from '#/documents/list/filterFields';
import { navigate } from '#/services/navigation/rootNavigation';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';
import type { Option } from '#/services/text/sharedEnums';
import { OPTIONS_MODE, STORE_MATRIX_PRICE_OPTIONS } from '#/trade/till/itemAttribute/branchItemAttributeOptions';
import {
  type BranchItemAttribute,
  findAttributes,
  type PriceAdjuster,
} from '#/trade/till/itemAttribute/branchItemAttributeService';
import { getRowItemKey } from '#/trade/till/posVariant';

interface Filter {
  adjuster: PriceAdjuster | 'NONE';
  discount: boolean | null;
  goods: Option<number>[];
}
const noFilter: Filter = { adjuster: 'NONE', discount: null, goods: [] };

/** Shows how the user's branch sells its goods. */
function BranchAttributes({ navigation }: ScreenProps) {
  const categories = useCategories();
  const filter = useFilter<Filter>({
    defaultValue: noFilter,
    data: [
      {
        key: 'adjuster',
        type: 'radio',
        label: $t({ defaultMessage: '允许调价' }),
        group: STORE_MATRIX_PRICE_OPTIONS(),
      },
      { key: 'discount', type: 'radio', label: $t({ defaultMessage: '门店允许折扣' }), group: OPTIONS_MODE() },
      { ...goodsField(), label: $t({ defaultMessage: '筛选商品' }) },
    ],
  });
  useHeaderActions(navigation, [
    { title: $t({ defaultMessage: '筛选' }), icon: 'filter', onPress: filter.toggleModal },
  ]);
  const { adjuster, discount, goods } = filter.state;
  return (
    <Page>
      <GoodsList<{ order: BranchItemAttribute; category: string }>
        noItemWrapper
        categories={categories}
        extraDeps={filter.state}
        fetch={async ({ activeCategory: category, page, limit }) => {
          const found = await findAttributes({
            store_matrix_price_adj: adjuster,
            store_matrix_pos_discount: discount,
            item_nums: goods.map(({ value }) => value),
            item_category_codes: [category],
            page_number: page,
            page_size: limit,
          });
          return found.map((order) => ({ order, category }));
        }}
        keyExtractor={({ order }) => getRowItemKey(order.pos_variant)}
        renderItem={({ item: { order, category } }) => (
          <Touchable onPress={() => navigate('retail/pos-goods-store-property/edit', { order, category })}>
            <GoodsView
              itemName={order.pos_variant.item_name}
              extra={[
                $t({ defaultMessage: '商品代码：{code}' }, { code: order.pos_variant.item_code ?? '' }),
                $t({ defaultMessage: '商品条码：{code}' }, { code: order.pos_variant.item_barcode ?? '' }),
              ]}
            />
          </Touchable>
        )}
      />
      {filter.modal}
    </Page>
  );
}

export const StackScreen = defineScreen({
  name: 'retail/pos-goods-store-property/goods',
  component: BranchAttributes,
  options: { title: $t({ defaultMessage: '零售门店商品属性' }) },
});
