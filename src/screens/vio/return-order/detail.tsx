import { useLoad } from '#/components/hooks/useLoad';
import { Loaded } from '#/components/page/Loaded';
import { GoodsHead } from '#/documents/GoodsHead';
import { LineDetails } from '#/documents/LineDetails';
import { returnedGoodsFacts } from '#/screens/vio/return-order/returnedGoodsFacts';
import { quantityIn } from '#/services/documents/quantityText';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { unitPriceText } from '#/services/numbers/unitPriceText';
import { useMay } from '#/services/rights/may';
import { $t } from '#/services/text/intl';
import type { PurchaseGoods } from '#/trade/purchase/purchaseLines';
import type { ReturnOrderLine } from '#/trade/purchase/return/purchaseReturn';
import { PURCHASE_RETURN_PRICE, usePurchaseReturn } from '#/trade/purchase/return/returnDocument';
import { readGoodsToReturn } from '#/trade/purchase/return/returnGoods';

export interface Params {
  doc: string | undefined;
  item: ReturnOrderLine;
}

interface Props extends ScreenProps<Params> {
  goods: PurchaseGoods;
}

/** Shows one line of a return that can't be changed. */
function ReturnLineView({ navigation, route, goods }: Props) {
  const { item } = route.params;
  const mayPrice = useMay(PURCHASE_RETURN_PRICE);
  return (
    <LineDetails
      head={<GoodsHead line={item} goods={goods} barcode={goods.itemBarcode} extra={returnedGoodsFacts(item, goods)} />}
      facts={[
        [$t({ defaultMessage: '退货数量' }), quantityIn(item.itemUseQty, item.itemUseUnit)],
        [$t({ defaultMessage: '基本数量' }), quantityIn(item.itemQty, item.itemUnit)],
        [$t({ defaultMessage: '基本单价' }), mayPrice ? `¥${unitPriceText(item.itemPrice || 0)}` : '***'],
        [$t({ defaultMessage: '赠品数量' }), quantityIn(item.itemPresentUseQty, item.itemPresentUnit)],
        !!item.itemLotNumber && [$t({ defaultMessage: '批次号' }), item.itemLotNumber],
        [$t({ defaultMessage: '生产日期' }), item.itemProductDate?.slice(0, 10) ?? ''],
        [$t({ defaultMessage: '备注' }), item.itemMemo],
      ]}
      onClose={() => navigation.goBack()}
    />
  );
}

function ReturnLineScreen(props: ScreenProps<Params>) {
  const document = usePurchaseReturn();
  const { item } = props.route.params;
  const goods = useLoad(() => readGoodsToReturn(document.get().order, item), [document, item]);
  return <Loaded from={goods}>{(found) => <ReturnLineView {...props} goods={found} />}</Loaded>;
}

export const StackScreen = defineScreen<Params>({
  name: 'vio/return-order/detail',
  component: ReturnLineScreen,
  options: { title: $t({ defaultMessage: '商品明细' }) },
});
