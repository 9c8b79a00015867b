import { ScrollView } from 'react-native';
import { ConfirmFooter } from '#/components/button/ConfirmFooter';
import { FormFields } from '#/components/form/FormFields';
import { Form } from '#/components/input/Form';
import { confirm } from '#/components/overlay/ask';
import { Text } from '#/components/text/Text';
import { showDone } from '#/documents/resultPage';
import { type Step, useSteps } from '#/documents/steps';
import { useEditedRecord } from '#/documents/useEditedRecord';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { product, round } from '#/services/numbers/round';
import { may } from '#/services/rights/may';
import { $t } from '#/services/text/intl';
import { EDIT_PLATFORM_GOODS, type OmsShopGoods, shopGoodsUpdate } from '#/trade/mall/outsideOrder/omsService';
import { ShopGoodsRow, shopGoodsPrice } from '#/trade/mall/outsideOrder/ShopGoodsRow';
import { readShopGoods } from '#/trade/mall/outsideOrder/stockNow';
import { mayReplace, stockToSave } from '#/trade/mall/stockChange';

export interface Params {
  good: OmsShopGoods;
  /** The platform store that sells them. */
  storeId: number;
}

/** In yuan, and in pieces. */
interface Offer {
  price: number;
  stock: number;
}
interface Edited {
  opened: Offer;
  offer: Offer;
  /** As the platform has them now. */
  now?: Offer;
}
const offerOf = (good: OmsShopGoods): Offer => ({ price: round(shopGoodsPrice(good), 2), stock: good.quantity ?? 0 });

const saving = ({ good, storeId }: Params, after: () => void): Step<Edited> => ({
  text: $t({ defaultMessage: '保存' }),
  isOffered: () => may(EDIT_PLATFORM_GOODS),
  checks: [
    // An emptied field must not give the goods away. Some came without a price.
    ({ opened, offer }) => offer.price > 0 || opened.price === 0 || $t({ defaultMessage: '商品售价不能为0' }),
    () => confirm($t({ defaultMessage: '请确认是否保存商品' })),
    async (edited) => ({ doc: { ...edited, now: offerOf(await readShopGoods(storeId, good)) }, next: 'goOn' }),
    ({ opened, offer, now = offer }) => mayReplace({ opened: opened.stock, typed: offer.stock, now: now.stock }),
  ],
  act({ opened, offer, now = offer }) {
    const price = offer.price === opened.price ? now.price : offer.price;
    return shopGoodsUpdate({
      platform_id_goods_id: good.id,
      price: round(product(price, 100), 0),
      stock: stockToSave({ opened: opened.stock, typed: offer.stock, now: now.stock }),
    });
  },
  after,
});

/** What a platform asks for the goods, and how many it offers. */
function Details({ route: { params } }: ScreenProps<Params>) {
  const { good } = params;
  const opened = offerOf(good);
  const { record: offer, change, finish } = useEditedRecord(() => ({ record: opened }));
  const take = useSteps(() => {});
  const save = saving(params, () => {
    finish();
    showDone('oms/oms-branch-product-v2/list');
  });
  const edited = { opened, offer };
  const mayEdit = save.isOffered(edited);
  return (
    <Form>
      <ScrollView keyboardShouldPersistTaps="handled">
        <ShopGoodsRow goods={good}>
          <Text size="h4" color="grey">
            {$t({ defaultMessage: '商品编码：' })}
            {good.quorix_id}
          </Text>
        </ShopGoodsRow>
        <FormFields
          draft={offer}
          onChange={change}
          readOnly={!mayEdit}
          groups={[
            {
              rows: [
                { type: 'number', title: $t({ defaultMessage: '商品售价' }), field: 'price', precision: 2 },
                { type: 'number', title: $t({ defaultMessage: '商品库存' }), field: 'stock', precision: 2 },
              ],
            },
          ]}
        />
      </ScrollView>
      {mayEdit && <ConfirmFooter onPress={() => void take(save, edited)}>{save.text}</ConfirmFooter>}
    </Form>
  );
}

export const StackScreen = defineScreen<Params>({
  name: 'oms/oms-branch-product-v2/details',
  component: Details,
  options: { title: $t({ defaultMessage: '商品编辑' }) },
});
