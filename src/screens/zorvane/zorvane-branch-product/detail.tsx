import { GoodsView } from '#/components/goods/GoodsView';
import { useLoad } from '#/components/hooks/useLoad';
import { Loaded } from '#/components/page/Loaded';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { moneyText } from '#/services/numbers/moneyText';
import { $t } from '#/services/text/intl';
import { EditedForm } from '#/trade/mall/EditedForm';
import type { ZorvaneBranchProduct } from '#/trade/mall/goods/zorvaneBranchProductService';
import { mayAdjustMallPrices, mayShelve } from '#/trade/mall/priceOrder/priceOrder';
import { readOffer, savingOffer } from '#/trade/mall/store/storeGoods';

export interface Params {
  item: ZorvaneBranchProduct;
}

/** Edits one store's price, sale state and stock of a variant. */
const StoreGoodsDetail = ({ route }: ScreenProps<Params>) => {
  const { item: goods } = route.params;
  const { branch_id, branch_name = '', product_name, variant, variant_std_price, variant_image, images } = goods;
  return (
    <Loaded from={useLoad(() => readOffer(goods), [goods])}>
      {(opened) => (
        <EditedForm
          opened={opened}
          save={savingOffer(goods)}
          list={{ route: 'zorvane/zorvane-branch-product/products-list', params: { branch_id, branch_name } }}
          groups={({ amount, locked }) => [
            {
              rows: [
                {
                  type: 'number',
                  title: $t({ defaultMessage: '门店标准售价' }),
                  help: $t({ defaultMessage: '为0时取商品库标准价' }),
                  field: 'std_price',
                  precision: 2,
                  emptyAs: 'before',
                  locked: !mayAdjustMallPrices(),
                },
                {
                  type: 'switch',
                  title: $t({ defaultMessage: '上架', description: 'state' }),
                  field: 'isOnSale',
                  locked: !mayShelve(),
                },
                {
                  type: 'number',
                  title: $t({ defaultMessage: '库存' }),
                  field: 'amount',
                  precision: 0,
                  signed: true,
                  emptyAs: 'before',
                },
                {
                  type: 'number',
                  title: $t({ defaultMessage: '可售' }),
                  help: $t({ defaultMessage: '库存减去买家已下单的数量' }),
                  value: amount - locked,
                  follow: () => ({}),
                  signed: true,
                  locked: true,
                },
              ],
            },
          ]}
        >
          <GoodsView
            itemName={product_name}
            url={variant_image?.url || images?.[0]?.url}
            itemSpec={variant ?? ''}
            extra={[$t({ defaultMessage: '商品库标准价：¥{price}' }, { price: moneyText(variant_std_price) })]}
          />
        </EditedForm>
      )}
    </Loaded>
  );
};

export const StackScreen = defineScreen<Params>({
  name: 'zorvane/zorvane-branch-product/detail',
  component: StoreGoodsDetail,
  options: { title: $t({ defaultMessage: '门店商品' }) },
});
