import { confirm } from '#/components/overlay/ask';
import { Text } from '#/components/text/Text';
import type { Step } from '#/documents/steps';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { product, round } from '#/services/numbers/round';
import { may } from '#/services/rights/may';
import { $t } from '#/services/text/intl';
import { EditedForm } from '#/trade/mall/EditedForm';
import { EDIT_PLATFORM_GOODS, type OmsShopGoods, shopGoodsUpdate } from '#/trade/mall/outsideOrder/omsService';
import { ShopGoodsRow, shopGoodsPrice } from '#/trade/mall/outsideOrder/ShopGoodsRow';
import { readShopGoods } from '#/trade/mall/outsideOrder/stockNow';
import { askToReplace, type Edited, numberToSave, partOf, seeNow } from '#/trade/mall/stockChange';

export interface Params {
  good: OmsShopGoods;
  /** The platform store that sells them. */
  storeId: number;
}

/** The price in yuan, and the offered pieces. A missing stock isn't sent, as 0 would end the sale. */
interface Offer {
  price: number;
  stock?: number;
}
const offerOf = (good: OmsShopGoods): Offer => ({ price: round(shopGoodsPrice(good), 2), stock: good.quantity });

const saving = ({ good, storeId }: Params): Step<Edited<Offer>> => ({
  text: $t({ defaultMessage: '保存' }),
  isOffered: () => may(EDIT_PLATFORM_GOODS),
  checks: [
    // An empty price must not sell the goods for 0. Some goods were opened without a price.
    ({ opened, typed }) => typed.price > 0 || opened.price === 0 || $t({ defaultMessage: '商品售价不能为0' }),
    () => confirm($t({ defaultMessage: '请确认是否保存商品' })),
    seeNow(async () => offerOf(await readShopGoods(storeId, good))),
    (edited) => askToReplace(partOf(edited, ({ stock = 0 }) => stock)),
  ],
  act: (edited) =>
    shopGoodsUpdate({
      platform_id_goods_id: good.id,
      // Goods without a price must not get one of 0.
      price: round(product(numberToSave(partOf(edited, ({ price }) => price)), 100), 0) || undefined,
      stock: numberToSave(partOf(edited, ({ stock }) => stock)),
    }),
});

/** Changes the price and the offered quantity of goods on a platform. */
const Details = ({ route: { params } }: ScreenProps<Params>) => (
  <EditedForm
    opened={offerOf(params.good)}
    save={saving(params)}
    list={{ route: 'oms/oms-branch-product-v2/list' }}
    groups={() => [
      {
        rows: [
          { type: 'number', title: $t({ defaultMessage: '商品售价' }), field: 'price', precision: 2 },
          { type: 'number', title: $t({ defaultMessage: '商品库存' }), field: 'stock', precision: 2 },
        ],
      },
    ]}
  >
    <ShopGoodsRow goods={params.good}>
      <Text size="h4" color="grey">
        {$t({ defaultMessage: '商品编码：' })}
        {params.good.quorix_id}
      </Text>
    </ShopGoodsRow>
  </EditedForm>
);

export const StackScreen = defineScreen<Params>({
  name: 'oms/oms-branch-product-v2/details',
  component: Details,
  options: { title: $t({ defaultMessage: '商品编辑' }) },
});
