import { Text } from '#/components/text/Text';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';
import { EditedForm } from '#/trade/mall/EditedForm';
import type { OmsStockGoods } from '#/trade/mall/outsideOrder/omsService';
import { StockGoodsRow } from '#/trade/mall/outsideOrder/StockGoodsRow';
import { savingStock, typedOf } from '#/trade/mall/outsideOrder/stockSteps';

export interface Params {
  branchId: number;
  branchName: string;
  productItem: OmsStockGoods;
}

/** Shows a store's stock of one product, and the part that isn't offered on the platforms. */
function ProductStock({ route }: ScreenProps<Params>) {
  const { branchId, branchName, productItem: goods } = route.params;
  return (
    <EditedForm
      opened={typedOf(goods)}
      save={savingStock(branchId, goods)}
      list={{ route: 'oms/store-stock/product-list', params: { branchId, branchName } }}
      groups={() => [
        {
          rows: [
            { type: 'number', title: $t({ defaultMessage: '库存数量' }), field: 'vio_stock' },
            {
              type: 'number',
              title: $t({ defaultMessage: '占用库存' }),
              locked: true,
              value: goods.oms_stock,
              follow: () => ({}),
            },
            { type: 'number', title: $t({ defaultMessage: '安全留存' }), field: 'safe_stock' },
            {
              type: 'number',
              title: $t({ defaultMessage: '可售库存' }),
              locked: true,
              value: goods.sale_stock,
              follow: () => ({}),
            },
          ],
        },
      ]}
    >
      <StockGoodsRow goods={goods}>
        <Text size="h4" color="grey">
          {$t({ defaultMessage: '商品编码：' })}
          {goods.vio_item_num ?? 0}
        </Text>
      </StockGoodsRow>
    </EditedForm>
  );
}

export const StackScreen = defineScreen<Params>({
  name: 'oms/store-stock/product-detail',
  component: ProductStock,
  options: { title: $t({ defaultMessage: '商品详情' }) },
});
