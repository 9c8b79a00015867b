import { useRef, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { ActionFooter } from '#/components/button/ActionFooter';
import { useFilter } from '#/components/hooks/useFilter';
import { useSelection } from '#/components/hooks/useSelection';
import { Check } from '#/components/input/Check';
import type { ListViewRef } from '#/components/list/ListView';
import { Page } from '#/components/page/Page';
import { TabBar } from '#/components/page/TabBar';
import { ChosenCount } from '#/components/text/ChosenCount';
import { whitespace } from '#/components/theme/themeTokens';
import { useSteps } from '#/documents/steps';
import type { MallSort } from '#/services/mall/mall';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';
import { type ZorvaneBranchProduct, zorvaneBranchProductPage } from '#/trade/mall/goods/zorvaneBranchProductService';
import { StoreGoodsRow, storePrice } from '#/trade/mall/store/StoreGoodsRow';
import { StoreShelves } from '#/trade/mall/store/StoreShelves';
import { puttingOnSale, stillIn, takingOffSale } from '#/trade/mall/store/storeGoodsSteps';

export interface Params {
  branch_id: number;
  branch_name: string;
}

interface Sort {
  value: string;
  label: string;
  order: MallSort[number];
}
const sorts = (): Sort[] => [
  { value: 'all', label: $t({ defaultMessage: '全部' }), order: { property: 'create_version', direction: 'DESC' } },
  {
    value: 'max_stock_amount',
    label: $t({ defaultMessage: '库存从高到低' }),
    order: { property: 'stock_amount', direction: 'DESC' },
  },
  {
    value: 'min_stock_amount',
    label: $t({ defaultMessage: '库存从低到高' }),
    order: { property: 'stock_amount', direction: 'ASC' },
  },
  {
    value: 'max_sold_amount',
    label: $t({ defaultMessage: '销量从高到低' }),
    order: { property: 'sold_amount', direction: 'DESC' },
  },
  {
    value: 'min_sold_amount',
    label: $t({ defaultMessage: '销量从低到高' }),
    order: { property: 'sold_amount', direction: 'ASC' },
  },
];

const keyOf = ({ variant_id }: ZorvaneBranchProduct) => variant_id;

/** Shows the goods of one store, on sale and off sale. Several can be changed at once. */
function StoreGoods({ navigation, route }: ScreenProps<Params>) {
  const { branch_id } = route.params;
  const list = useRef<ListViewRef<ZorvaneBranchProduct>>(null);
  const [isOnSale, setOnSale] = useState(true);
  const chosen = useSelection<ZorvaneBranchProduct>([], keyOf);
  const filter = useFilter({
    defaultValue: { order_direction: 'all' },
    data: [{ key: 'order_direction', type: 'radio', label: $t({ defaultMessage: '排序方式' }), group: sorts() }],
  });
  const { order } = sorts().find(({ value }) => value === filter.state.order_direction)!;

  const take = useSteps(() => {
    void list.current?.renew();
    void stillIn(isOnSale, { branch_id, goods: chosen.items }).then(chosen.choose, () => {});
  });
  const begin = isOnSale ? takingOffSale : puttingOnSale;
  const change = begin(() => {
    chosen.choose([]);
    void list.current?.renew();
  });

  return (
    <Page>
      <StoreShelves<ZorvaneBranchProduct>
        ref={list}
        onFilter={filter.toggleModal}
        inputs={[isOnSale, order]}
        extraData={chosen.items}
        bar={
          <TabBar
            tabs={[{ title: $t({ defaultMessage: '已上架' }) }, { title: $t({ defaultMessage: '已下架' }) }]}
            activeTab={isOnSale ? 0 : 1}
            onChange={(_, place) => {
              setOnSale(!place);
              chosen.choose([]);
            }}
          />
        }
        fetch={(query) =>
          zorvaneBranchProductPage({
            ...query,
            branch_ids: [branch_id],
            orders: [order],
            on_sale: isOnSale,
            stop_sale: false,
          })
        }
        renderItem={(goods) => (
          <View style={styles.row}>
            <Check checked={chosen.has(goods)} onChange={() => chosen.press(goods)} />
            <StoreGoodsRow
              goods={goods}
              price={storePrice(goods.std_price, goods.variant_std_price)}
              facts={[
                $t({ defaultMessage: '库存：{amount}（可售）' }, { amount: goods.useful_inventory ?? 0 }),
                $t({ defaultMessage: '销量：{amount}' }, { amount: goods.sold_amount ?? 0 }),
              ]}
              onPress={() => navigation.navigate('zorvane/zorvane-branch-product/detail', { item: goods })}
            />
          </View>
        )}
      />
      {change.isOffered({ branch_id, goods: [] }) && (
        <ActionFooter
          left={<ChosenCount count={chosen.items.length} />}
          actions={[
            {
              text: change.text,
              type: isOnSale ? 'warning' : 'primary',
              onPress: () => void take(change, { branch_id, goods: chosen.items }),
            },
          ]}
        />
      )}
      {filter.modal}
    </Page>
  );
}

const styles = StyleSheet.create({ row: { flexDirection: 'row', alignItems: 'center', paddingLeft: whitespace } });

export const StackScreen = defineScreen<Params>({
  name: 'zorvane/zorvane-branch-product/products-list',
  component: StoreGoods,
  options: ({ route }) => ({ title: route.params?.branch_name }),
});
