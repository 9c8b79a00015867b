import { View } from 'react-native';
import { confirm } from '#/components/overlay/ask';
import { Text } from '#/components/text/Text';
import { Scanner } from '#/devices/scanner/Scanner';
import type { Step } from '#/documents/steps';
import { checkBarCode } from '#/services/goods/scaleLabel';
import { getSession } from '#/services/session/session';
import { $t } from '#/services/text/intl';
import { awaitsPacking, type OmsOrder, type OmsOrderItem, orderItemByUpc } from '#/trade/mall/outsideOrder/omsService';
import {
  amountLeft,
  isExchanged,
  isOwed,
  isPicked,
  isToPick,
  keepTaken,
  type Taken,
  withMark,
} from '#/trade/mall/outsideOrder/picking';

interface Scanned {
  order: OmsOrder;
  taken: Taken;
  code: string;
  /** The lines that the goods belong to. */
  found?: readonly OmsOrderItem[];
}

const refuse = (text: string): string => {
  void Scanner.error();
  return text;
};

/** The scanned goods with the quantity to pick, without refunded ones. */
const TakeList = ({ found = [] }: Pick<Scanned, 'found'>) => (
  <View>
    {found.map((line) => (
      <Text key={line.id} size="h3" color="dark">
        {isExchanged(line) ? line.shop_goods_title : line.title}{' '}
        <Text color="error">x{isExchanged(line) ? line.shop_goods_num : amountLeft(line)}</Text>
      </Text>
    ))}
  </View>
);

/** Marks the whole scanned line, after a question with its quantity. Goods that the store lacks are only shown. */
export const pickScanned = (): Step<Scanned> => ({
  text: $t({ defaultMessage: '拣货商品' }),
  isOffered: ({ order }) => awaitsPacking(order),
  checks: [
    async (now) => {
      // Barcodes of scales also hold the weight.
      const upc = checkBarCode(now.code, getSession().setting.barcodeParams?.preBarcode);
      const { data } = await orderItemByUpc({ order_id: now.order.id, upc });
      const found = now.order.order_items.filter((line) => isOwed(line) && data?.some(({ id }) => id === line.id));
      return found.length ? { doc: { ...now, found }, next: 'goOn' } : refuse($t({ defaultMessage: '未找到该商品' }));
    },
    ({ found = [], taken }) => {
      if (found.every((line) => isPicked(taken, line)))
        return refuse($t({ defaultMessage: '商品已拣货，请勿重复扫码' }));
      void Scanner.success();
      return true;
    },
    ({ found }) => confirm(<TakeList found={found} />, { title: $t({ defaultMessage: '拣货商品' }) }),
  ],
  act: ({ order, found = [] }) => keepTaken(order.id, (taken) => found.filter(isToPick).reduce(withMark, taken)),
  after() {},
});
