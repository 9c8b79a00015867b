import { ScrollView } from 'react-native';
import { ConfirmFooter } from '#/components/button/ConfirmFooter';
import { FormFields } from '#/components/form/FormFields';
import { GoodsView } from '#/components/goods/GoodsView';
import { useLoad } from '#/components/hooks/useLoad';
import { Form } from '#/components/input/Form';
import { Loaded } from '#/components/page/Loaded';
import { showDone } from '#/documents/resultPage';
import { useSteps } from '#/documents/steps';
import { useEditedRecord } from '#/documents/useEditedRecord';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { moneyText } from '#/services/numbers/moneyText';
import { $t } from '#/services/text/intl';
import type { ZorvaneBranchProduct } from '#/trade/mall/goods/zorvaneBranchProductService';
import { mayAdjustMallPrices, mayShelve } from '#/trade/mall/priceOrder/priceOrder';
import { readOffer, type StoreOffer, savingOffer } from '#/trade/mall/store/storeGoods';

export interface Params {
  item: ZorvaneBranchProduct;
}

function OfferForm({ goods, opened }: { goods: ZorvaneBranchProduct; opened: StoreOffer }) {
  const { branch_id, branch_name = '', product_name, variant, variant_std_price, variant_image, images } = goods;
  const { record: typed, change, finish } = useEditedRecord(() => ({ record: opened }));
  const take = useSteps(() => {});
  const save = savingOffer(() => {
    finish();
    showDone({ route: 'zorvane/zorvane-branch-product/products-list', params: { branch_id, branch_name } });
  });
  return (
    <Form>
      <ScrollView keyboardShouldPersistTaps="handled">
        <GoodsView
          itemName={product_name}
          url={variant_image?.url || images?.[0]?.url}
          itemSpec={variant ?? ''}
          extra={[$t({ defaultMessage: '商品库标准价：¥{price}' }, { price: moneyText(variant_std_price) })]}
        />
        <FormFields
          draft={typed}
          onChange={change}
          groups={[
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
                  value: typed.amount - typed.locked,
                  follow: () => ({}),
                  signed: true,
                  locked: true,
                },
              ],
            },
          ]}
        />
      </ScrollView>
      <ConfirmFooter disabled={typed === opened} onPress={() => void take(save, { goods, opened, typed })}>
        {save.text}
      </ConfirmFooter>
    </Form>
  );
}

/** What one store asks for a variant, whether it sells it, and how many it has. */
const StoreGoodsDetail = ({ route }: ScreenProps<Params>) => {
  const { item } = route.params;
  return (
    <Loaded from={useLoad(() => readOffer(item), [item])}>
      {(opened) => <OfferForm goods={item} opened={opened} />}
    </Loaded>
  );
};

export const StackScreen = defineScreen<Params>({
  name: 'zorvane/zorvane-branch-product/detail',
  component: StoreGoodsDetail,
  options: { title: $t({ defaultMessage: '门店商品' }) },
});
