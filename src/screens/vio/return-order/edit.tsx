import { useLoad } from '#/components/hooks/useLoad';
import { Modal } from '#/components/overlay/Modal';
import { Loaded } from '#/components/page/Loaded';
import { DatePickerItem } from '#/components/picker/DatePickerItem';
import { LotPicker } from '#/components/picker/LotPicker';
import { BatchRow } from '#/documents/BatchRow';
import { GoodsHead } from '#/documents/GoodsHead';
import { InfoCard } from '#/documents/InfoCard';
import { LineEditor, type NumberField } from '#/documents/LineEditor';
import { LineMemo } from '#/documents/LineMemo';
import { giftField, lineFields } from '#/documents/lineFields';
import { returnedGoodsFacts } from '#/screens/vio/return-order/returnedGoodsFacts';
import { useReturnStock } from '#/screens/vio/return-order/useReturnStock';
import { useLineEdit } from '#/services/documents/useLineEdit';
import { isLotItem } from '#/services/goods/isLotItem';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { may } from '#/services/rights/may';
import { isSupermarket } from '#/services/session/productLine';
import { useSession } from '#/services/session/session';
import { $t } from '#/services/text/intl';
import type { PurchaseGoods } from '#/trade/purchase/purchaseLines';
import type { ReturnOrderLine } from '#/trade/purchase/return/purchaseReturn';
import {
  lotToReturn,
  PURCHASE_RETURN_PRICE,
  PURCHASE_RETURN_PRICE_EDIT,
  savePurchaseReturnLine,
  usePurchaseReturn,
  usePurchaseReturnOrder,
} from '#/trade/purchase/return/returnDocument';
import { readGoodsToReturn } from '#/trade/purchase/return/returnGoods';

export interface Params {
  doc: string | undefined;
  item: ReturnOrderLine;
  /** Read by the screen unless given. */
  goods?: PurchaseGoods;
}

/** Edits the quantity, price and lot of a returned product. */
function ReturnLine({ navigation, route, goods }: ScreenProps<Params> & { goods: PurchaseGoods }) {
  const document = usePurchaseReturn();
  const order = usePurchaseReturnOrder(document);
  const setting = useSession((state) => state.setting);
  const { item } = route.params;
  const isLotLine = isLotItem({ itemCostMode: goods.itemCostMode, branchNum: order.branchNum });
  const {
    line,
    setLine,
    change,
    adjusted,
    problem: quantityProblem,
  } = useLineEdit(item, {
    kind: 'purchaseReturn',
    goods,
    isLotLine,
    isSettled: !!order.receiveOrderFid,
  });
  const isBatchLine = isSupermarket() && line.itemCostMode === '先进先出法';
  const stock = useReturnStock(line, order);

  const problemOf = (): string | undefined => {
    const { returnOrderDetailStdPrice: usual, itemPrice, itemQty, itemUseQty, itemLotNumber } = line;
    if (setting.returnOrderNotAllowEditLowPrice && usual && itemPrice < usual) {
      return $t({ defaultMessage: '输入单价小于默认价格，请重新输入!' });
    }
    if (!itemQty) return $t({ defaultMessage: '基本数量不可以为0' });
    if (!itemUseQty) return $t({ defaultMessage: '数量不可以为0' });
    if (isLotLine && !itemLotNumber) return $t({ defaultMessage: '批次号不可以为空' });
    return quantityProblem;
  };
  const confirmLine = () => {
    const problem = problemOf();
    if (problem) return Modal.error(problem);
    savePurchaseReturnLine(document, { ...adjusted(), confirmed: true });
    navigation.goBack();
  };

  const [useQty, usePrice, qty, price, money] = lineFields(line, change, {
    quantityTitle: $t({ defaultMessage: '退货数量' }),
    unit: line.itemUseUnit,
    hidden: false,
    pricesEditable: may(PURCHASE_RETURN_PRICE_EDIT),
  });
  const presents = { ...giftField(line, change, []), extra: line.itemPresentUnit || line.itemUseUnit };
  const seesPrices = may([PURCHASE_RETURN_PRICE, PURCHASE_RETURN_PRICE_EDIT]);
  const priced = (field: NumberField, title: string) => seesPrices && { ...field, title };
  // The warehouse has already counted the goods of its returns.
  const editable = order.orderSource !== 'WMS';
  return (
    <LineEditor
      head={
        <>
          <GoodsHead line={line} goods={goods} barcode={line.itemBarcodes} extra={returnedGoodsFacts(line, goods)} />
          <InfoCard title={$t({ defaultMessage: '商品详情' })} facts={[[$t({ defaultMessage: '库存' }), stock]]} />
        </>
      }
      fields={[
        { ...useQty, editable },
        priced(usePrice, $t({ defaultMessage: '退货单价(元)' })),
        { ...qty, editable },
        priced(price, $t({ defaultMessage: '基本单价(元)' })),
        { ...presents, editable },
        priced(money, $t({ defaultMessage: '商品金额(元)' })),
      ]}
      entered={line}
      onConfirm={confirmLine}
    >
      {isLotLine && (
        <LotPicker
          value={line.itemLotNumber}
          itemNum={line.itemNum}
          storehouseNum={order.storehouseNum}
          disabled={!editable}
          onChangeItem={(lot) => change.lot(lotToReturn(order, line, lot), { itemProductDate: lot.lotProducingDate })}
        />
      )}
      <BatchRow line={line} storehouseNum={order.storehouseNum} onChange={(batch) => setLine({ ...line, ...batch })} />
      {!isLotLine && !isBatchLine && (
        <DatePickerItem
          title={$t({ defaultMessage: '生产日期' })}
          mode="date"
          value={line.itemProductDate?.slice(0, 10)}
          maxDate="today"
          onChange={(date) => setLine({ ...line, itemProductDate: `${date} 00:00:00` })}
        />
      )}
      <LineMemo line={line} placeholder={$t({ defaultMessage: '输入备注' })} maxLength={100} onChange={setLine} />
    </LineEditor>
  );
}

function ReturnLineScreen(props: ScreenProps<Params>) {
  const document = usePurchaseReturn();
  const { item, goods: known } = props.route.params;
  const goods = useLoad(
    async () => known ?? (await readGoodsToReturn(document.get().order, item)),
    [document, item, known],
  );
  return <Loaded from={goods}>{(found) => <ReturnLine {...props} goods={found} />}</Loaded>;
}

export const StackScreen = defineScreen<Params>({
  name: 'vio/return-order/edit',
  component: ReturnLineScreen,
  options: { title: $t({ defaultMessage: '商品明细' }) },
});
