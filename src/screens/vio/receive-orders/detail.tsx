import { useLoad } from '#/components/hooks/useLoad';
import { Loaded } from '#/components/page/Loaded';
import { GoodsHead } from '#/documents/GoodsHead';
import { LineDetails } from '#/documents/LineDetails';
import { bookedMoney } from '#/services/documents/lineMoney';
import { quantityIn } from '#/services/documents/quantityText';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { moneyText } from '#/services/numbers/moneyText';
import { unitPriceText } from '#/services/numbers/unitPriceText';
import { useMay } from '#/services/rights/may';
import { $t } from '#/services/text/intl';
import type { ReceiveOrder, ReceiveOrderLine } from '#/trade/purchase/receipt/receipt';
import { RECEIVE_PRICE } from '#/trade/purchase/receipt/receiptDocument';
import type { ReceivedGoods } from '#/trade/purchase/receipt/receiptLines';
import { receiptPriceFacts } from '#/trade/purchase/receipt/receiptPrices';
import { readReceivedGoods } from '#/trade/purchase/receipt/receivedGoods';

export interface Params {
  item: ReceiveOrderLine;
  order: ReceiveOrder;
}

/** Shows one line of a receipt that can't be changed, with other prices for comparison. */
function ReceiptLineView({ navigation, route, goods }: ScreenProps<Params> & { goods: ReceivedGoods }) {
  const { item } = route.params;
  const mayPrice = useMay(RECEIVE_PRICE);
  const price = (value: number | undefined, textOf = unitPriceText) => (mayPrice ? `¥${textOf(value || 0)}` : '***');
  return (
    <LineDetails
      head={<GoodsHead line={item} goods={goods} barcode={item.itemBarcodes} extra={receiptPriceFacts(item, goods)} />}
      facts={[
        [$t({ defaultMessage: '收货数量' }), quantityIn(item.itemUseQty, item.itemUseUnit)],
        [$t({ defaultMessage: '基本数量' }), quantityIn(item.itemQty, item.itemUnit)],
        [$t({ defaultMessage: '单价' }), price(item.itemUsePrice)],
        [$t({ defaultMessage: '基本单价' }), price(item.itemPrice)],
        !!item.itemPresentUseQty && [
          $t({ defaultMessage: '赠品数量' }),
          quantityIn(item.itemPresentUseQty, item.itemPresentUnit),
        ],
        !!item.freightMoney && [$t({ defaultMessage: '运费分摊' }), price(item.freightMoney, moneyText)],
        !!item.itemLotNumber && [$t({ defaultMessage: '批次' }), item.itemLotNumber],
        !!item.itemProductDate && [$t({ defaultMessage: '生产日期' }), item.itemProductDate.slice(0, 10)],
        !!item.itemMemo && [$t({ defaultMessage: '备注' }), item.itemMemo],
      ]}
      total={{ price: bookedMoney(item), authority: RECEIVE_PRICE }}
      onClose={() => navigation.goBack()}
    />
  );
}

function ReceiptLineScreen(props: ScreenProps<Params>) {
  const { item, order } = props.route.params;
  const goods = useLoad(() => readReceivedGoods(order, item), [order, item]);
  return <Loaded from={goods}>{(found) => <ReceiptLineView {...props} goods={found} />}</Loaded>;
}

export const StackScreen = defineScreen<Params>({
  name: 'vio/receive-orders/detail',
  component: ReceiptLineScreen,
  options: { title: $t({ defaultMessage: '商品明细' }) },
});
