import { View } from 'react-native';
import { confirm } from '#/components/overlay/ask';
import { Text } from '#/components/text/Text';
import { Scanner } from '#/devices/scanner/Scanner';
import type { Step } from '#/documents/steps';
import { checkBarCode } from '#/services/goods/scaleLabel';
import { getSession } from '#/services/session/session';
import { $t } from '#/services/text/intl';
import { awaitsPacking, type OmsOrder, orderItemByUpc } from '#/trade/mall/outsideOrder/omsService';
import { isPicked, isToPick, keepTaken, type Taken, withMark } from '#/trade/mall/outsideOrder/picking';

interface Scanned {
  order: OmsOrder;
  taken: Taken;
  code: string;
  found?: Awaited<ReturnType<typeof orderItemByUpc>>['data'];
}

const refuse = (text: string): string => {
  void Scanner.error();
  return text;
};

/** The lines that the scanned goods belong to, with how many of them have to be taken. */
const TakeList = ({ found = [] }: Pick<Scanned, 'found'>) => (
  <View>
    {found.map(({ id, title, num }) => (
      <Text key={id} size="h3" color="dark">
        {title} <Text color="error">x{num}</Text>
      </Text>
    ))}
  </View>
);

/** A scan marks the whole line: the question says how many there are to take. */
export const pickScanned = (): Step<Scanned> => ({
  text: $t({ defaultMessage: '拣货商品' }),
  isOffered: ({ order }) => awaitsPacking(order),
  checks: [
    async (now) => {
      // The label of a scale names the weight, too.
      const upc = checkBarCode(now.code, getSession().setting.barcodeParams?.preBarcode);
      const { data: found = [] } = await orderItemByUpc({ order_id: now.order.id, upc });
      return found?.length ? { doc: { ...now, found }, next: 'goOn' } : refuse($t({ defaultMessage: '未找到该商品' }));
    },
    ({ found = [], order, taken }) => {
      const isMarked = (id: number) => order.order_items.some((line) => line.id === id && isPicked(taken, line));
      if (found.every(({ id }) => isMarked(id))) return refuse($t({ defaultMessage: '商品已拣货，请勿重复扫码' }));
      void Scanner.success();
      return true;
    },
    ({ found }) => confirm(<TakeList found={found} />, { title: $t({ defaultMessage: '拣货商品' }) }),
  ],
  act({ order, found = [] }) {
    const lines = order.order_items.filter((line) => isToPick(line) && found.some(({ id }) => id === line.id));
    keepTaken(order.id, (taken) => lines.reduce(withMark, taken));
  },
  after() {},
});
