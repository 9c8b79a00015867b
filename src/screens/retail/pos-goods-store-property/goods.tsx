import { Pressable } from 'react-native';
import { GoodsList, type GoodsPageQuery } from '#/components/goods/GoodsList';
import { GoodsView } from '#/components/goods/GoodsView';
import { useHeaderActions } from '#/components/header/useHeaderActions';
import { useCategories } from '#/components/hooks/useCategories';
import { useFilter } from '#/components/hooks/useFilter';
import { Page } from '#/components/page/Page';
import { goodsField } from '#/documents/list/filterFields';
import { navigate } from '#/services/navigation/rootNavigation';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { getSession } from '#/services/session/session';
import { $t } from '#/services/text/intl';
import type { Option } from '#/services/text/sharedEnums';
import { OPTIONS_MODE, STORE_MATRIX_PRICE_OPTIONS } from '#/trade/till/itemAttribute/branchItemAttributeOptions';
import {
  type BranchItemAttribute,
  branchItemPageAttribute,
  type PriceAdjuster,
} from '#/trade/till/itemAttribute/branchItemAttributeService';
import { getRowItemKey } from '#/trade/till/posVariant';

interface Filter {
  adjuster: PriceAdjuster | 'NONE';
  discount: boolean | null;
  goods: Option<number>[];
}
const noFilter: Filter = { adjuster: 'NONE', discount: null, goods: [] };

function findAttributes({ activeCategory, page, limit }: GoodsPageQuery, { adjuster, discount, goods }: Filter) {
  const { branchNum, appUserDepartment } = getSession().user;
  return branchItemPageAttribute({
    store_matrix_price_adj: adjuster,
    store_matrix_pos_discount: discount,
    item_nums: goods.map(({ value }) => value),
    item_category_codes: [activeCategory],
    item_departments: appUserDepartment ? appUserDepartment.split(',') : [],
    branch_nums: [branchNum],
    login_branch_num: branchNum,
    page_number: page,
    page_size: limit,
  });
}

/** How the user's branch sells its goods. */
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
  return (
    <Page>
      <GoodsList<BranchItemAttribute>
        noItemWrapper
        categories={categories}
        extraDeps={filter.state}
        fetch={(query) => findAttributes(query, filter.state)}
        keyExtractor={({ pos_variant }) => getRowItemKey(pos_variant)}
        renderItem={({ item: order }) => (
          <Pressable
            role="button"
            onPress={() => navigate('retail/pos-goods-store-property/edit', { order })}
            style={({ pressed }) => pressed && { opacity: 0.7 }}
          >
            <GoodsView
              itemName={order.pos_variant.item_name}
              extra={[
                $t({ defaultMessage: '商品代码：{code}' }, { code: order.pos_variant.item_code ?? '' }),
                $t({ defaultMessage: '商品条码：{code}' }, { code: order.pos_variant.item_barcode ?? '' }),
              ]}
            />
          </Pressable>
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
