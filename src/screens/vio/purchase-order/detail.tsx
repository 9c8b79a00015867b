import { GoodsView } from '#/components/goods/GoodsView';
import { useLoad } from '#/components/hooks/useLoad';
import { Price } from '#/components/money/Price';
import { Loaded } from '#/components/page/Loaded';
import { spread } from '#/components/text/spread';
import { LineDetails } from '#/documents/LineDetails';
import { bookedMoney } from '#/services/documents/lineMoney';
import { quantityIn } from '#/services/documents/quantityText';
import { getBarcode } from '#/services/goods/barcode';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { round } from '#/services/numbers/round';
import { unitPriceText } from '#/services/numbers/unitPriceText';
import { useMay } from '#/services/rights/may';
import { useSession } from '#/services/session/session';
import { $t } from '#/services/text/intl';
import { readOrderedGoods } from '#/trade/purchase/order/orderedGoods';
import { PURCHASE_PRICE } from '#/trade/purchase/order/purchaseDocument';
import type { PurchaseOrder, PurchaseOrderLine } from '#/trade/purchase/order/purchaseOrder';
import { getPurchaseUse, type PurchaseGoods } from '#/trade/purchase/purchaseLines';
import { RetailPrice } from '#/trade/purchase/RetailPrice';

export interface Params {
  item: PurchaseOrderLine;
  order: Pick<PurchaseOrder, 'branchNum' | 'supplierNum'>;
}

/** Shows one line of an order that can't be changed, with the current data of the goods. */
function PurchaseLineView({ navigation, route, goods }: ScreenProps<Params> & { goods: PurchaseGoods }) {
  const { item } = route.params;
  const enableAssistUnit = useSession(({ setting }) => setting.enableAssistUnit);
  const mayPrice = useMay(PURCHASE_PRICE);
  const today = getPurchaseUse(goods, enableAssistUnit);
  const price = (value = 0) => (mayPrice ? `¥${unitPriceText(value || 0)}` : '***');

  return (
    <LineDetails
      head={
        <GoodsView
          itemName={item.itemName}
          itemSpec={goods.itemSpec ?? ''}
          posImageDTOS={goods.posImageDTOS}
          showImage={!!goods.posImageDTOS?.length}
          bordered={false}
          extra={[<RetailPrice key="retail" line={item} goods={goods} />]}
        >
          <Price price={String(round(today.itemUsePrice, 4))} unit={today.itemUseUnit} authority={PURCHASE_PRICE} />
        </GoodsView>
      }
      facts={[
        [$t({ defaultMessage: '商品条码：' }), getBarcode(item.itemBarcodes)],
        [$t({ defaultMessage: '订购数量：' }), quantityIn(item.itemUseQty, item.itemUseUnit)],
        [spread($t({ defaultMessage: '单价：' })), price(item.itemUsePrice)],
        [$t({ defaultMessage: '基本数量：' }), quantityIn(item.itemQty, item.itemUnit)],
        [$t({ defaultMessage: '基本单价：' }), price(item.itemPrice)],
        [spread($t({ defaultMessage: '赠品：' })), quantityIn(item.itemPresentUseQty ?? 0, item.itemPresentUnit)],
        [spread($t({ defaultMessage: '备注：' })), item.itemMemo ?? ''],
      ]}
      total={{ price: bookedMoney(item), authority: PURCHASE_PRICE }}
      onClose={() => navigation.goBack()}
    />
  );
}

function PurchaseLineScreen(props: ScreenProps<Params>) {
  const { item, order } = props.route.params;
  const goods = useLoad(() => readOrderedGoods(order, item), [order, item]);
  return <Loaded from={goods}>{(found) => <PurchaseLineView {...props} goods={found} />}</Loaded>;
}

export const StackScreen = defineScreen<Params>({
  name: 'vio/purchase-order/detail',
  component: PurchaseLineScreen,
  options: { title: $t({ defaultMessage: '商品明细' }) },
});
