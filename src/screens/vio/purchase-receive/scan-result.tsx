import { useState } from 'react';
import { CompactModalTextInputItem } from '#/components/input/CompactInputItems';
import { tellFailure } from '#/components/overlay/tellFailure';
import { scanItem } from '#/devices/scanner/scanItem';
import { storedLine } from '#/documents/matchingLine';
import { ScanEntry } from '#/documents/ScanEntry';
import { ReceiptListButton } from '#/screens/vio/purchase-receive/ReceiptListButton';
import { useRefusal } from '#/screens/vio/purchase-receive/refusePurchase';
import { quantityIn } from '#/services/documents/quantityText';
import { showLotNumber } from '#/services/goods/isLotItem';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { sum } from '#/services/numbers/round';
import { perUnit, unitPriceText } from '#/services/numbers/unitPriceText';
import { useMay } from '#/services/rights/may';
import { useSession } from '#/services/session/session';
import { $t } from '#/services/text/intl';
import { PurchasePrice } from '#/trade/purchase/receipt/PurchasePrice';
import type { ReceiveOrderLine } from '#/trade/purchase/receipt/receipt';
import {
  RECEIVE_PRICE,
  saveReceiptLine,
  usePurchaseReceipt,
  useReceiptOrder,
} from '#/trade/purchase/receipt/receiptDocument';
import { arrivingPurchases, openUseQty, type ReceivedGoods } from '#/trade/purchase/receipt/receiptLines';
import {
  exemptOnce,
  goodsToReceive,
  lineToReceive,
  notOrdered,
  receiveLine,
  uncountLine,
} from '#/trade/purchase/receipt/scannedLine';

export interface Params {
  doc: string | undefined;
  /** The state of the purchase order in the list. */
  stateName?: string;
}

interface Scanned {
  goods: ReceivedGoods;
  /** The line at the time of the scan. It may not be stored yet, or no longer. */
  line: ReceiveOrderLine;
}

/** Receives goods by scanning them one after the other. */
function ReceiptScan({ navigation, route }: ScreenProps<Params>) {
  const receipt = usePurchaseReceipt();
  const order = useReceiptOrder(receipt);
  useRefusal(navigation, order, route.params?.stateName);
  const mayPrice = useMay(RECEIVE_PRICE);
  const addsOne = useSession(({ preferences }) => preferences.enableScanMode && preferences.enableScanAddMode);
  const addsTyped = useSession(({ preferences }) => preferences.purchaseReceiveAdd);
  const [exempt] = useState(() => exemptOnce(order));
  const [current, setCurrent] = useState<Scanned>();
  const [question, setQuestion] = useState<object>();
  const stored = current && storedLine(order.details, current.line);
  const line = stored ?? (current && arrivingPurchases.emptied(current.line));

  const scan = (code: string) =>
    scanItem(
      goodsToReceive(order, code),
      async (goods) => {
        const found = lineToReceive(receipt.get().order, goods, code);
        if (!found) throw notOrdered(code);
        setCurrent({ goods, line: found });
        if (arrivingPurchases.isOnlyFree(found)) saveReceiptLine(receipt, arrivingPurchases.scan(found).line);
        else if (addsOne) await receiveLine(receipt, found, { more: 1 }, goods, exempt());
        else setQuestion({});
      },
      code,
      { multiple: true, renderPrice: (goods) => <PurchasePrice goods={goods} /> },
    );
  const changeQuantity = (typed: number) => {
    if (!current || !line) return;
    const [before, change] = addsTyped ? [line.itemUseQty, { more: typed }] : [0, { useQty: typed }];
    if (!sum([before, typed])) return stored && uncountLine(receipt, stored);
    if (typed) receiveLine(receipt, line, change, current.goods, exempt()).catch(tellFailure);
  };

  return (
    <ScanEntry
      line={line}
      facts={[
        mayPrice && [
          $t({ defaultMessage: '收货单价' }),
          line && perUnit(`¥${unitPriceText(line.itemUsePrice || 0)}`, line.itemUseUnit),
        ],
        !!order.purchaseOrderFid && [
          $t({ defaultMessage: '未收数量' }),
          line && quantityIn(openUseQty(line), line.itemUseUnit),
        ],
      ]}
      quantityTitle={$t({ defaultMessage: '收货数量' })}
      onChangeQuantity={changeQuantity}
      addsQuantity={addsTyped}
      asksQuantity={question}
      below={
        stored &&
        showLotNumber(stored.itemCostMode) && (
          <CompactModalTextInputItem
            title={$t({ defaultMessage: '批次' })}
            modalTitle={$t({ defaultMessage: '批次' })}
            value={stored.itemLotNumber ?? ''}
            onChangeText={(itemLotNumber) => saveReceiptLine(receipt, { ...stored, itemLotNumber })}
          />
        )
      }
      onScan={scan}
    />
  );
}

export const StackScreen = defineScreen<Params>({
  name: 'vio/purchase-receive/scan-result',
  component: ReceiptScan,
  options: { title: $t({ defaultMessage: '采购收货' }), headerRight: () => <ReceiptListButton /> },
});
