import { NoData } from '#/components/page/NoData';
import { Text } from '#/components/text/Text';
import { DocumentList } from '#/documents/DocumentList';
import { type Step, useSteps } from '#/documents/steps';
import { closeScreen } from '#/services/navigation/closeScreen';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { moneyText } from '#/services/numbers/moneyText';
import { $t } from '#/services/text/intl';
import { asksText } from '#/trade/mall/asksText';
import { type OmsShopGoods, shopGoods, shopOrderExchange } from '#/trade/mall/outsideOrder/omsService';
import { keepTaken, withoutMark } from '#/trade/mall/outsideOrder/picking';
import { ShopGoodsRow, shopGoodsPrice } from '#/trade/mall/outsideOrder/ShopGoodsRow';

export interface Params {
  /** The platform store whose goods can replace those of the line. */
  storeId?: number;
  orderId: number;
  /** The id of the line. */
  orderGoodId: number;
}

interface Choice {
  goods: OmsShopGoods;
  /** The replacing quantity. */
  answer?: string;
}

const NUMBER = /^\d+(\.\d+)?$/;

/** Asks for the quantity, and replaces the goods of the line. */
const exchange = ({ orderId, orderGoodId }: Params, after: () => void): Step<Choice> => ({
  text: $t({ defaultMessage: '换货' }),
  isOffered: () => true,
  checks: [
    asksText(
      () => $t({ defaultMessage: '换货数量' }),
      () => ({
        placeholder: $t({ defaultMessage: '请输入换货数量' }),
        keyboardType: 'numeric',
        maxLength: 10,
        refuse(text) {
          // The buyer would get no goods.
          if (!text || Number(text) === 0) return $t({ defaultMessage: '请输入换货数量' });
          return NUMBER.test(text) ? undefined : $t({ defaultMessage: '请输入数字' });
        },
      }),
    ),
  ],
  async act({ goods, answer: num = '' }) {
    await shopOrderExchange({ order_id: orderId, order_item_id: orderGoodId, shop_goods_id: goods.id, num });
    keepTaken(orderId, (taken) => withoutMark(taken, orderGoodId));
  },
  after,
});

/** Chooses goods of the same store to replace missing ones. */
function ReplaceGoods({ navigation, route }: ScreenProps<Params>) {
  const { storeId } = route.params;
  const take = useSteps(() => {});
  const step = exchange(route.params, () => closeScreen(navigation, route));
  if (storeId === undefined) return <NoData text={$t({ defaultMessage: '没有平台门店id' })} />;
  return (
    <DocumentList<OmsShopGoods>
      navigation={navigation}
      fetch={async ({ keywords, page, limit }) => {
        const asked = { store_id: storeId, title: keywords, status: 10, lacked: false } as const;
        return (await shopGoods({ page, per_page: limit, ...asked }))?.data ?? [];
      }}
      keyExtractor={({ id }) => String(id)}
      search={{ placeholder: $t({ defaultMessage: '请输入商品名称查询' }), delay: 1000 }}
      renderItem={(goods) => (
        <ShopGoodsRow goods={goods} onPress={() => void take(step, { goods })}>
          <Text size="h3" color="error">
            ￥{moneyText(shopGoodsPrice(goods))}
          </Text>
        </ShopGoodsRow>
      )}
    />
  );
}

export const StackScreen = defineScreen<Params>({
  name: 'oms/oms-orders/replace-goods',
  component: ReplaceGoods,
  options: { title: $t({ defaultMessage: '换货商品' }) },
});
