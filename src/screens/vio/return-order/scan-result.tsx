import { useMemo } from 'react';
import { useUnits } from '#/components/hooks/useUnits';
import { CompactModalInputItem } from '#/components/input/CompactInputItems';
import { DropDown } from '#/components/picker/DropDown';
import { LotPicker } from '#/components/picker/LotPicker';
import { scanItem } from '#/devices/scanner/scanItem';
import { useDocumentState } from '#/documents/documentStore';
import { keepChange } from '#/documents/keepChange';
import { linesOfGoods } from '#/documents/matchingLine';
import { ScanEntry } from '#/documents/ScanEntry';
import { ReturnListButton } from '#/screens/vio/return-order/ReturnListButton';
import { changeLine } from '#/services/documents/changeLine';
import type { LineChange } from '#/services/documents/lineRules';
import { isLotItem } from '#/services/goods/isLotItem';
import { rateOf, withLotUnit } from '#/services/goods/units';
import { defineScreen } from '#/services/navigation/screenDefinition';
import { yuanText } from '#/services/numbers/moneyText';
import { perUnit } from '#/services/numbers/unitPriceText';
import { useMay } from '#/services/rights/may';
import { $t } from '#/services/text/intl';
import type { PurchaseGoods } from '#/trade/purchase/purchaseLines';
import { purchaseBackSlice, type ReturnOrderLine } from '#/trade/purchase/return/purchaseReturn';
import {
  addReturnLine,
  inChosenLot,
  PURCHASE_RETURN_PRICE,
  removePurchaseReturnLine,
  returnedFromLot,
  savePurchaseReturnLine,
  usePurchaseReturn,
  usePurchaseReturnOrder,
} from '#/trade/purchase/return/returnDocument';
import { scannedToReturn } from '#/trade/purchase/return/returnGoods';
import { newPurchaseReturnLine } from '#/trade/purchase/return/returnLines';

export type { DocumentParams as Params } from '#/services/navigation/routes';

/** Returns goods by scanning them one after the other. */
function ReturnScan() {
  const document = usePurchaseReturn();
  const order = usePurchaseReturnOrder(document);
  const line = useDocumentState(document, ({ scanedItem }) => scanedItem);
  const mayPrice = useMay(PURCHASE_RETURN_PRICE);
  // biome-ignore lint/correctness/useExhaustiveDependencies: the line as it came, with the assist unit or that of its lot.
  const first = useMemo(() => line, [line?.itemNum, line?.orderDetailNum, line?.itemLotNumber]);
  const own = first && { lotUseUnit: first.itemUseUnit, lotRate: rateOf(first) };
  const units = withLotUnit(useUnits(line?.itemNum), own, true);

  const add = async (goods: PurchaseGoods) => {
    const withOneMore = (from: ReturnOrderLine): ReturnOrderLine => {
      const { line: more, problem } = changeLine(from, { more: 1 }, { kind: 'purchaseReturn', goods });
      if (problem) throw new Error(problem);
      return { ...more, itemBarcodes: goods.itemBarcode };
    };
    const there = linesOfGoods(document.get().order.details, goods)[0];
    const scanned = there ?? newPurchaseReturnLine(goods);
    document.dispatch(purchaseBackSlice.actions.setState({ scanedItem: withOneMore(scanned) }));
    // Each scan counts one in the unit of the lot, also the first.
    const counted = there ?? (await inChosenLot(document, scanned));
    if (counted) savePurchaseReturnLine(document, withOneMore(counted));
  };
  /** Finds the goods of the supplier for any kind of business. */
  const lookUp = (code: string) =>
    scannedToReturn({ ...document.get().order, supplierMethod: undefined }, code, 'scanMode');
  const scan = (code: string) => scanItem(lookUp(code), add, code, { multiple: true });

  const save = (changed: ReturnOrderLine) =>
    changed.itemLotNumber ? savePurchaseReturnLine(document, changed) : void addReturnLine(document, changed);
  const change = (changes: LineChange) => {
    if (line) keepChange(changeLine(line, changes, { kind: 'purchaseReturn' }), save);
  };
  const changeQuantity = (useQty: number) => {
    if (useQty) change({ useQty });
    else if (line) removePurchaseReturnLine(document, line);
  };

  return (
    <ScanEntry
      line={line}
      facts={[
        mayPrice && [
          $t({ defaultMessage: '进货价' }),
          line && perUnit(yuanText(line.itemUsePrice || 0), line.itemUseUnit),
        ],
      ]}
      quantityTitle={$t({ defaultMessage: '退货数量' })}
      onChangeQuantity={changeQuantity}
      units={units}
      onChangeUnit={(unit) => change({ unit })}
      below={
        <>
          <CompactModalInputItem
            title={$t({ defaultMessage: '赠品数量' })}
            value={line?.itemPresentUseQty ?? 0}
            editable={!!line}
            onChangeText={(presentUseQty) => change({ presentUseQty })}
            extra={
              line && (
                <DropDown
                  value={line.itemPresentUnit ?? line.itemUseUnit}
                  data={units.map(({ label }) => ({ label, value: label }))}
                  onChange={([name]) => change({ presentUnit: units.find(({ label }) => label === name) })}
                />
              )
            }
          />
          {line && isLotItem({ itemCostMode: line.itemCostMode, branchNum: order.branchNum }) && (
            <LotPicker
              scanMode
              value={line.itemLotNumber}
              itemNum={line.itemNum}
              storehouseNum={order.storehouseNum}
              onChangeItem={(lot) => save(returnedFromLot(order, line, lot))}
            />
          )}
        </>
      }
      onScan={scan}
    />
  );
}

export const StackScreen = defineScreen({
  name: 'vio/return-order/scan-result',
  component: ReturnScan,
  options: { title: $t({ defaultMessage: '采购退货' }), headerRight: () => <ReturnListButton /> },
});
