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
import { useSession } from '#/services/session/session';
import { $t } from '#/services/text/intl';
import {
  addTransferLine,
  isSupermarket,
  needsLot,
  newTransferLine,
  priceByLot,
  refreshTransferPrices,
  removeTransferLine,
  saveTransferLine,
  transferDraft,
  useTransferDraft,
} from '#/trade/transferOut/transferDraft';
import { withUseQty } from '#/trade/transferOut/transferLines';
import type { TransferOutLine } from '#/trade/transferOut/transferOut';
import { getItemByScan } from '#/trade/transferOut/transferOutService';

/** A supermarket knows its prices at once; elsewhere the lines wait for them, and a scan takes less time. */
const lookUp = (code: string): Promise<GoodsRecord[]> =>
  getItemByScan(
    code,
    isSupermarket()
      ? { queryTransferPrice: true, queryKit: true, queryItemImage: true, storehouseNum: transferDraft().storehouseNum }
      : { queryTransferPrice: false, queryItemImage: false },
  );

/** The same goods in the same grade are one line. */
const lineOf = ({ itemNum, itemGradeNum }: GoodsRecord): TransferOutLine | undefined =>
  transferDraft().details.find((line) => line.itemNum === itemNum && (line.itemGradeNum || 0) === (itemGradeNum || 0));

/** One more of the goods. */
async function addScanned(goods: GoodsRecord): Promise<TransferOutLine | undefined> {
  const line = lineOf(goods);
  const { itemBarcode } = goods;
  if (!line) return addTransferLine({ ...withUseQty(newTransferLine(goods), 1, false), itemBarcode });
  return saveTransferLine({ ...withUseQty(line, line.itemUseQty + 1, needsLot(line)), itemBarcode });
}

function TransferScan() {
  const { details, storehouseNum } = useTransferDraft();
  const enableAssistUnit = useSession(({ setting }) => setting.enableAssistUnit);
  const [current, setCurrent] = useState<number>();
  const line = details.find(({ orderDetailNum }) => orderDetailNum === current);
  const isLotLine = !!line && needsLot(line);
  const units = useLotUnits(line?.itemNum, line?.itemLotNumber, enableAssistUnit, isLotLine, storehouseNum);
  const salePrice = useSalePrice(line?.itemNum);

  const scan = (code: string) =>
    scanItem(
      lookUp(code),
      async (goods) => {
        const added = await addScanned({ ...goods, itemBarcode: code });
        if (added) setCurrent(added.orderDetailNum);
      },
      code,
      { multiple: true },
    );
  const changeQuantity = (quantity: number) => {
    if (!line) return;
    if (quantity > 0) saveTransferLine(withUseQty(line, quantity, !!line.itemCostMode));
    else removeTransferLine(line);
  };
  const changeUnit = ({ label: itemUseUnit, value: itemUseRate }: UnitOption) => {
    if (!line) return;
    const itemQty = round(product(itemUseRate, line.itemUseQty), 4);
    const itemUsePrice = product(itemUseRate, line.itemPrice || 0);
    saveTransferLine({ ...line, itemUseUnit, itemUseRate, itemQty, itemUsePrice });
  };
  const changeLot = async (lot: LotRecord) => {
    if (!line) return;
    const [taken] = await priceByLot(line, lot);
    saveTransferLine(taken);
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
  const { details } = useTransferDraft();
  const open = () => navigate('vio/transfer-out/order');
  const { run: priceAndOpen } = useRequest(refreshTransferPrices, { onSuccess: open });
  const press = () => (isSupermarket() || !details.length ? open() : void priceAndOpen());
  return <HeaderOrder amount={details.length} onPress={press} />;
}

export const StackScreen = defineScreen({
  name: 'vio/transfer-out/scan-result',
  component: TransferScan,
  options: { title: $t({ defaultMessage: '调拨出库' }), headerRight: () => <OpenOrder /> },
});
