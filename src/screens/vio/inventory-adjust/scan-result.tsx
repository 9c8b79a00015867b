import { useState } from 'react';
import { HeaderOrder } from '#/components/header/HeaderOrder';
import { confirm } from '#/components/overlay/ask';
import { LotPicker } from '#/components/picker/LotPicker';
import { scanItem } from '#/devices/scanner/scanItem';
import { keepChange } from '#/documents/keepChange';
import { ScanEntry } from '#/documents/ScanEntry';
import { adjustmentKey } from '#/services/documents/lineKey';
import type { LineChange } from '#/services/documents/lineRules';
import { showLotNumber } from '#/services/goods/isLotItem';
import type { GoodsRecord, LotRecord, OrderLine, UnitOption } from '#/services/goods/records';
import { checkBarCode } from '#/services/goods/scaleLabel';
import { withLotUnit } from '#/services/goods/units';
import { navigate } from '#/services/navigation/rootNavigation';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { getSession } from '#/services/session/session';
import { $t } from '#/services/text/intl';
import {
  changeAdjustmentLine,
  lineFor,
  removeAdjustmentLine,
  saveAdjustmentLine,
  useAdjustment,
  useAdjustOrder,
} from '#/trade/stock/adjustment/adjustmentDocument';
import { findGoods, graded } from '#/trade/stock/adjustment/adjustmentGoods';
import { adjustedInLot, storedAdjustmentLine, together } from '#/trade/stock/adjustment/adjustmentLines';

export interface Params {
  doc: string | undefined;
  posConfig?: { preBarcode: string };
}

/** Returns the units of the stock. */
const unitsOf = (goods: GoodsRecord): UnitOption[] => {
  const { itemUnit, itemAssistUnit, itemAssistRate = 1, itemInventoryUnit, itemInventoryRate = 1 } = goods;
  if (getSession().setting.enableAssistUnit && itemAssistUnit)
    return [{ label: itemAssistUnit, value: itemAssistRate }];
  const base = { label: itemUnit, value: 1 };
  return itemInventoryUnit && itemInventoryUnit !== itemUnit
    ? [{ label: itemInventoryUnit, value: itemInventoryRate }, base]
    : [base];
};

/** The lot's own unit has the rate of the lot, where the account set keeps rates by lot. */
const inLot = (units: UnitOption[], lot?: LotRecord): UnitOption[] =>
  lot?.lotRate && getSession().setting.enableInventoryLnDetailRate ? withLotUnit(units, lot) : units;

function AdjustmentScan({ route }: ScreenProps<Params>) {
  const adjustment = useAdjustment();
  const { details, branchNum, storehouseNum } = useAdjustOrder(adjustment);
  const [shownKey, setShownKey] = useState<string>();
  const [units, setUnits] = useState<UnitOption[]>([]);
  const line = details.find((each) => adjustmentKey(each) === shownKey);

  const store = (changed: OrderLine) => {
    saveAdjustmentLine(adjustment, changed);
    setShownKey(adjustmentKey(changed));
  };
  const change = (from: OrderLine, changes: LineChange, save = store) =>
    keepChange(changeAdjustmentLine(adjustment, from, changes), save);
  /**
   * Stores a line under its new key, and then removes the old one. The other order would also remove the photos, which
   * go with the last line of their goods.
   */
  const move = (from: OrderLine, to: OrderLine) => {
    store(to);
    if (adjustmentKey(from) !== adjustmentKey(to)) removeAdjustmentLine(adjustment, from);
  };

  const add = async (goods: GoodsRecord) => {
    const found = await lineFor(adjustment, goods);
    if (!found) return;
    setUnits(inLot(unitsOf(goods), found.lot));
    change(found.line, { more: 1 }, (counted) => store({ ...counted, itemBarcodes: goods.itemBarcode }));
  };
  const scan = (code: string) => {
    const barcode = checkBarCode(code, route.params?.posConfig?.preBarcode);
    const found = findGoods(adjustment.get().order, { barcode, ignoreItemTypes: '4' });
    return scanItem(
      found.then((goods) => graded(goods, code)),
      add,
      code,
    );
  };
  const changeQuantity = (useQty: number) => {
    if (!line) return;
    if (useQty === 0) removeAdjustmentLine(adjustment, line);
    else change(line, { useQty });
  };
  /** If another line already has this unit, it takes the goods as well. */
  const changeUnit = (unit: UnitOption) => {
    if (!line) return;
    change(line, { unit }, (changed) => {
      const taken = storedAdjustmentLine(adjustment.get().order.details, changed);
      const isOther = taken && adjustmentKey(taken) !== adjustmentKey(line);
      if (isOther) keepChange(together(branchNum, taken, changed), (counted) => move(line, counted));
      else move(line, changed);
    });
  };
  const changeLot = async (lot: LotRecord) => {
    if (!line) return;
    const { lotNumber } = lot;
    const moved = adjustedInLot(line, lot, getSession().setting);
    const isTaken = storedAdjustmentLine(adjustment.get().order.details, moved);
    if (isTaken && !(await confirm($t({ defaultMessage: '批次{lotNumber}已存在， 是否覆盖' }, { lotNumber })))) return;
    setUnits(inLot(units, lot));
    move(line, moved);
  };

  return (
    <ScanEntry
      line={line}
      quantityTitle={$t({ defaultMessage: '调整数量' })}
      onChangeQuantity={changeQuantity}
      units={units}
      onChangeUnit={changeUnit}
      below={
        line &&
        showLotNumber(line.itemCostMode) && (
          <LotPicker
            scanMode
            value={line.itemLotNumber}
            itemNum={line.itemNum}
            storehouseNum={storehouseNum}
            onChangeItem={(lot) => void changeLot(lot)}
          />
        )
      }
      onScan={scan}
    />
  );
}

function OpenOrder() {
  const adjustment = useAdjustment();
  const { details } = useAdjustOrder(adjustment);
  const open = () => navigate('vio/inventory-adjust/order', { doc: adjustment.key });
  return <HeaderOrder amount={details.length} onPress={open} />;
}

export const StackScreen = defineScreen<Params>({
  name: 'vio/inventory-adjust/scan-result',
  component: AdjustmentScan,
  options: { title: $t({ defaultMessage: '库存调整' }), headerRight: () => <OpenOrder /> },
});
