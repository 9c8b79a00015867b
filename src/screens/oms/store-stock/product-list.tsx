import { useRef } from 'react';
import type { ListViewRef } from '#/components/list/ListView';
import { Text } from '#/components/text/Text';
import { DocumentList } from '#/documents/DocumentList';
import { useSteps } from '#/documents/steps';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';
import { fetchShopGoodsStock, type OmsStockGoods } from '#/trade/mall/outsideOrder/omsService';
import { StockGoodsRow } from '#/trade/mall/outsideOrder/StockGoodsRow';
import { fillingUp, sellingOut } from '#/trade/mall/outsideOrder/stockSteps';

export interface Params {
  /** A store of the user centre. */
  branchId: number;
  branchName: string;
}

/** Shows a store's stock for outside platforms. Several goods can be marked as sold out at once. */
function StoreStock({ navigation, route }: ScreenProps<Params>) {
  const { branchId, branchName } = route.params;
  const list = useRef<ListViewRef<OmsStockGoods>>(null);
  const renew = () => void list.current?.renew();
  const take = useSteps(renew);
  return (
    <DocumentList<OmsStockGoods>
      ref={list}
      navigation={navigation}
      fetch={async ({ keywords, page, limit }) => {
        const found = await fetchShopGoodsStock({ page, per_page: limit, title: keywords, shop_id: branchId });
        return found.data?.data ?? [];
      }}
      inputs={[branchId]}
      keyExtractor={({ id }) => String(id)}
      search={{ placeholder: $t({ defaultMessage: '请输入商品名称查询' }) }}
      selection={
        sellingOut(branchId, renew).isOffered([])
          ? {
              leavesRows: true,
              outlivesSearch: true,
              actions(ticked, clear) {
                const after = () => {
                  clear();
                  renew();
                };
                return [sellingOut(branchId, after), fillingUp(branchId, after)].map((step, place) => ({
                  text: step.text,
                  type: place ? 'primary' : 'warning',
                  disabled: !ticked.length,
                  onPress: () => void take(step, ticked),
                }));
              },
            }
          : undefined
      }
      renderItem={(goods) => (
        <StockGoodsRow
          goods={goods}
          onPress={() =>
            navigation.navigate('oms/store-stock/product-detail', { branchId, branchName, productItem: goods })
          }
        >
          <Text size="h3" color="dark">
            {$t({ defaultMessage: '库存：' })}
            {goods.vio_stock ?? 0}
          </Text>
        </StockGoodsRow>
      )}
    />
  );
}

export const StackScreen = defineScreen<Params>({
  name: 'oms/store-stock/product-list',
  component: StoreStock,
  options: ({ route }) => ({ title: route.params?.branchName }),
});
