import { useState } from 'react';
import { HeaderOrder } from '#/components/header/HeaderOrder';
import { useLotUnits } from '#/components/hooks/useLotUnits';
import { useRequest } from '#/components/hooks/useRequest';
import { useSalePrice } from '#/components/hooks/useSalePrice';
import { LotPicker } from '#/components/picker/LotPicker';
import { scanItem } from '#/devices/scanner/scanItem';
import { ScanEntry } from '#/documents/ScanEntry';
import type { GoodsRecord, LotRecord, UnitOption } from '#/services/goods/records';
import { navigate } from '#/services/navigation/rootNavigation';
import { defineScreen } from '#/services/navigation/screenDefinition';
import { product, round } from '#/services/numbers/round';
import { isSupermarket } from '#/services/session/productLine';
import { useSession } from '#/services/session/session';
import { $t } from '#/services/text/intl';
import {
  addTransferLine,
  newTransferLine,
  priceByLot,
  priceScannedLines,
  removeTransferLine,
  saveTransferLine,
  type Transfer,
  transferNeedsLot,
  useTransfer,
  useTransferOrder,
} from '#/trade/transfer/out/transferDocument';
import { withUseQty } from '#/trade/transfer/out/transferLines';
import type { TransferOutLine, TransferOutOrder } from '#/trade/transfer/out/transferOut';
import { transferGoods } from '#/trade/transfer/out/transferOutService';

/** A supermarket gets its prices with each scan. Elsewhere lines wait for them, so that a scan takes less time. */
const lookUp = (order: TransferOutOrder, code: string): Promise<GoodsRecord[]> =>
  transferGoods(order).getItemByScan(
    code,
    isSupermarket()
      ? { queryTransferPrice: true, queryKit: true, queryItemImage: true, storehouseNum: order.storehouseNum }
      : { queryTransferPrice: false, queryItemImage: false },
  );

/** The same goods in the same grade are one line. */
const lineOf = ({ details }: TransferOutOrder, { itemNum, itemGradeNum }: GoodsRecord): TransferOutLine | undefined =>
  details.find((line) => line.itemNum === itemNum && (line.itemGradeNum || 0) === (itemGradeNum || 0));

/** One more of the goods. */
async function addScanned(transfer: Transfer, goods: GoodsRecord): Promise<TransferOutLine | undefined> {
  const { order } = transfer.get();
  const line = lineOf(order, goods);
  const { itemBarcode } = goods;
  if (!line)
    return addTransferLine(transfer, { ...withUseQty(newTransferLine(transfer, goods), 1, false), itemBarcode });
  const counted = withUseQty(line, line.itemUseQty + 1, transferNeedsLot(line, order));
  return saveTransferLine(transfer, { ...counted, itemBarcode });
}

function TransferScan() {
  const transfer = useTransfer();
  const order = useTransferOrder(transfer);
  const enableAssistUnit = useSession(({ setting }) => setting.enableAssistUnit);
  const [current, setCurrent] = useState<number>();
  const line = order.details.find(({ orderDetailNum }) => orderDetailNum === current);
  const isLotLine = !!line && transferNeedsLot(line, order);
  const { storehouseNum } = order;
  const units = useLotUnits(line?.itemNum, line?.itemLotNumber, enableAssistUnit, isLotLine, storehouseNum);
  const salePrice = useSalePrice(line?.itemNum);

  const scan = (code: string) =>
    scanItem(
      lookUp(transfer.get().order, code),
      async (goods) => {
        const added = await addScanned(transfer, { ...goods, itemBarcode: code });
        if (added) setCurrent(added.orderDetailNum);
      },
      code,
      { multiple: true },
    );
  const changeQuantity = (quantity: number) => {
    if (!line) return;
    if (quantity > 0) saveTransferLine(transfer, withUseQty(line, quantity, !!line.itemCostMode));
    else removeTransferLine(transfer, line);
  };
  const changeUnit = ({ label: itemUseUnit, value: itemUseRate }: UnitOption) => {
    if (!line) return;
    const itemQty = round(product(itemUseRate, line.itemUseQty), 4);
    const itemUsePrice = product(itemUseRate, line.itemPrice || 0);
    saveTransferLine(transfer, { ...line, itemUseUnit, itemUseRate, itemQty, itemUsePrice });
  };
  const changeLot = async (lot: LotRecord) => {
    if (!line) return;
    const [taken] = await priceByLot(transfer, line, lot);
    saveTransferLine(transfer, taken);
  };

  return (
    <ScanEntry
      line={line}
      facts={[
        [$t({ defaultMessage: '商品名称' }), line?.itemName],
        [$t({ defaultMessage: '商品代码' }), line?.itemCode],
        [$t({ defaultMessage: '规格' }), line?.itemSpec],
        [$t({ defaultMessage: '标准售价' }), line && `¥${salePrice}/${line.itemUnit}`],
      ]}
      quantityTitle={$t({ defaultMessage: '调出数量' })}
      onChangeQuantity={changeQuantity}
      units={units}
      onChangeUnit={changeUnit}
      lot={
        isLotLine && (
          <LotPicker
            scanMode
            value={line.itemLotNumber}
            itemNum={line.itemNum}
            storehouseNum={storehouseNum}
            onChangeItem={changeLot}
          />
        )
      }
      onScan={scan}
    />
  );
}

/** The way to the document: lines that were only scanned get their prices first. */
function OpenOrder() {
  const transfer = useTransfer();
  const { details } = useTransferOrder(transfer);
  const open = () =>
    transfer.key ? navigate('vio/transfer-out-orders/order', { id: transfer.key }) : navigate('vio/transfer-out/order');
  const { run: priceAndOpen } = useRequest(() => priceScannedLines(transfer), { onSuccess: open });
  const press = () => (isSupermarket() || !details.length ? open() : void priceAndOpen());
  return <HeaderOrder amount={details.length} onPress={press} />;
}

export const StackScreen = defineScreen({
  name: 'vio/transfer-out/scan-result',
  component: TransferScan,
  options: { title: $t({ defaultMessage: '调拨出库' }), headerRight: () => <OpenOrder /> },
});
