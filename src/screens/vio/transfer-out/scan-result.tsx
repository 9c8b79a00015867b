import { useState } from 'react';
import { HeaderOrder } from '#/components/header/HeaderOrder';
import { useLotUnits } from '#/components/hooks/useLotUnits';
import { useRequest } from '#/components/hooks/useRequest';
import { useSalePrice } from '#/components/hooks/useSalePrice';
import { LotPicker } from '#/components/picker/LotPicker';
import { scanItem } from '#/devices/scanner/scanItem';
import { keepChange } from '#/documents/keepChange';
import { linesOfGoods } from '#/documents/matchingLine';
import { ScanEntry } from '#/documents/ScanEntry';
import { isSameRecord } from '#/services/documents/changes';
import type { LineChange } from '#/services/documents/lineRules';
import type { GoodsRecord, LotRecord, UnitOption } from '#/services/goods/records';
import { navigate } from '#/services/navigation/rootNavigation';
import { defineScreen } from '#/services/navigation/screenDefinition';
import { perUnit, unitPriceText } from '#/services/numbers/unitPriceText';
import { isSupermarket } from '#/services/session/productLine';
import { useSession } from '#/services/session/session';
import { $t } from '#/services/text/intl';
import {
  changeTransferLine,
  inChosenLot,
  lotAtTransferPrice,
  newTransferLine,
  priceScannedLines,
  removeTransferLine,
  saveTransferLine,
  type Transfer,
  transferNeedsLot,
  useTransfer,
  useTransferOrder,
} from '#/trade/transfer/out/transferDocument';
import type { TransferOutLine, TransferOutOrder } from '#/trade/transfer/out/transferOut';
import { transferGoods } from '#/trade/transfer/out/transferOutService';

export type { DocumentParams as Params } from '#/services/navigation/routes';

/** Finds scanned goods. Supermarkets read their prices at once; others do that later, so that a scan is faster. */
const lookUp = (order: TransferOutOrder, code: string): Promise<GoodsRecord[]> =>
  transferGoods(order).getItemByScan(
    code,
    isSupermarket()
      ? { queryTransferPrice: true, queryKit: true, queryItemImage: true, storehouseNum: order.storehouseNum }
      : { queryTransferPrice: false, queryItemImage: false, queryFindItemGrade: false },
  );

/** Adds one of the scanned goods to the transfer. */
async function addScanned(transfer: Transfer, goods: GoodsRecord): Promise<TransferOutLine | undefined> {
  const [there] = linesOfGoods(transfer.get().order.details, goods);
  // Each scan counts one in the unit of the lot, also the first.
  const line = there ?? (await inChosenLot(transfer, newTransferLine(transfer, goods)));
  const { itemBarcode } = goods;
  return (
    line &&
    keepChange(changeTransferLine(transfer, line, { more: 1 }, goods), (counted) =>
      saveTransferLine(transfer, { ...counted, itemBarcode }),
    )
  );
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
  const change = (changes: LineChange) =>
    line && keepChange(changeTransferLine(transfer, line, changes), (changed) => saveTransferLine(transfer, changed));
  /** The line before and after its unit was changed. Another unit starts from the line before, as each rounds the price. */
  const [packed, setPacked] = useState<{ from: TransferOutLine; to: TransferOutLine }>();
  const changeUnit = (unit: UnitOption) => {
    if (!line) return;
    const from = packed && isSameRecord(packed.to, line) ? packed.from : line;
    keepChange(changeTransferLine(transfer, from, { unit }), (changed) =>
      setPacked({ from, to: saveTransferLine(transfer, changed) }),
    );
  };
  const changeQuantity = (useQty: number) => {
    if (useQty || !line) change({ useQty });
    else removeTransferLine(transfer, line);
  };
  const chooseLot = async (chosen: LotRecord) => {
    const lot = await lotAtTransferPrice(transfer, chosen);
    if (lot) change({ lot });
  };

  return (
    <ScanEntry
      line={line}
      facts={[[$t({ defaultMessage: '标准售价' }), line && perUnit(`¥${unitPriceText(salePrice)}`, line.itemUnit)]]}
      quantityTitle={$t({ defaultMessage: '调出数量' })}
      onChangeQuantity={changeQuantity}
      units={units}
      onChangeUnit={changeUnit}
      below={
        isLotLine && (
          <LotPicker
            scanMode
            value={line.itemLotNumber}
            itemNum={line.itemNum}
            storehouseNum={storehouseNum}
            onChangeItem={chooseLot}
          />
        )
      }
      onScan={scan}
    />
  );
}

/** The button that opens the document. Scanned lines first get their prices. */
function OpenOrder() {
  const transfer = useTransfer();
  const { details } = useTransferOrder(transfer);
  const open = () =>
    transfer.key ? navigate('vio/transfer-out-orders/order', { id: transfer.key }) : navigate('vio/transfer-out/order');
  const { run: priceAndOpen } = useRequest(() => priceScannedLines(transfer), { toast: false, onSuccess: open });
  return <HeaderOrder amount={details.length} onPress={() => void priceAndOpen()} />;
}

export const StackScreen = defineScreen({
  name: 'vio/transfer-out/scan-result',
  component: TransferScan,
  options: { title: $t({ defaultMessage: '调拨出库' }), headerRight: () => <OpenOrder /> },
});
