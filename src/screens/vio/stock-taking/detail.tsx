import { useState } from 'react';
import { GoodsView } from '#/components/goods/GoodsView';
import { useLoad } from '#/components/hooks/useLoad';
import { Modal } from '#/components/overlay/Modal';
import { Toast } from '#/components/overlay/Toast';
import { change as changeSetting, at as settingAt } from '#/components/page/SettingsPage';
import { PickerItem } from '#/components/picker/PickerItem';
import { PickItem } from '#/components/picker/PickItem';
import { pickLot } from '#/components/picker/pickers';
import { LineEditor } from '#/documents/LineEditor';
import { LineMemo } from '#/documents/LineMemo';
import { StoredSalePrice } from '#/screens/vio/stock-taking/StoredSalePrice';
import { getFullItemDetail } from '#/services/goods/goodsInfoService';
import { showLotNumber } from '#/services/goods/isLotItem';
import type { NewLot } from '#/services/goods/newLotNumber';
import type { LotRecord } from '#/services/goods/records';
import { rateOf } from '#/services/goods/units';
import { hasNetwork } from '#/services/http/network';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { getSession, useSession } from '#/services/session/session';
import { $t } from '#/services/text/intl';
import { CountFields, useCountEntry } from '#/trade/stock/count/CountFields';
import { findInCatalogue } from '#/trade/stock/count/catalogueQueries';
import { replaceCountedLine, useCountedOrder } from '#/trade/stock/count/countDocument';
import { hasOwnWeight, isAssisted, isLineCounted, recounted, withCount } from '#/trade/stock/count/countedQuantity';
import { countedUnits } from '#/trade/stock/count/countedUnits';
import type { StockTakingLine } from '#/trade/stock/count/stockTaking';
import { countUnit, inLot } from '#/trade/stock/count/stockTakingLines';
import { ItemInventory } from '#/trade/stock/ItemInventory';

export interface Params {
  /** A line of the order, or a new one. */
  item: StockTakingLine;
}

/** Whether the rate of a line follows its counts, as with pieces that are weighed. */
const followsCounts = (line: StockTakingLine): boolean => {
  const { enableAssistQty, enableAssistUnitAsUseUnit } = getSession().setting;
  return hasOwnWeight(line) && enableAssistQty && enableAssistUnitAsUseUnit;
};

/** Reads the other units and the picture of the goods, if there is a connection. */
function useGoods({ itemNum }: StockTakingLine, branchNum: number) {
  const { data: isConnected = false } = useLoad(hasNetwork);
  const { data: record } = useLoad(
    async () => (isConnected ? (await findInCatalogue(itemNum))[0] : undefined),
    [isConnected, itemNum],
  );
  const { data: pictured } = useLoad(
    async () =>
      isConnected ? getFullItemDetail({ itemNumString: String(itemNum), branchNum, queryAll: true }) : undefined,
    [isConnected, itemNum, branchNum],
  );
  return { isConnected, record, pictures: pictured?.posImageDTOS };
}

/** Edits the count of one product, or of one lot. It is stored when it is confirmed. */
function CountLine({ navigation, route }: ScreenProps<Params>) {
  const { item } = route.params;
  const order = useCountedOrder();
  const { branchNum, storehouseNum } = order;
  const setting = useSession((state) => state.setting);
  const user = useSession((state) => state.user);
  const adds = useSession(({ preferences }) => preferences.stockTakingAdd);
  const { isConnected, record, pictures } = useGoods(item, branchNum);
  const units = countedUnits(item, record, { setting, branchRdc: user.branchRdc });

  const [line, setLine] = useState(item);
  const count = useCountEntry(followsCounts);

  /** Converts the typed and the earlier count to the units of the changed line. */
  const repack = (changed: StockTakingLine) => {
    setLine(recounted(line, changed, followsCounts(changed)));
    count.repack(line, changed);
  };
  const changeUnit = (itemUseUnit: string) => {
    const unit = units.find(({ label }) => label === itemUseUnit);
    if (unit) repack({ ...line, itemUseUnit, itemUseRate: unit.value });
  };

  const takeLot = (lot: LotRecord | NewLot) => {
    const { lotNumber } = lot;
    const isTaken = order.details.some(
      ({ itemNum, itemLotNumber }) =>
        itemNum === item.itemNum && itemLotNumber === lotNumber && itemLotNumber !== item.itemLotNumber,
    );
    if (lotNumber && isTaken) return Modal.error($t({ defaultMessage: '商品该批次已存在' }));
    // Pieces with a weight of their own stay pieces, and grades have units of their own.
    const isPlain = record?.itemCode === item.itemCode && !isAssisted(line);
    repack(inLot(line, lot, isPlain ? countUnit(record, order.checkOrderUnit) : line));
  };

  const counted = count.entry ? withCount(line, count.entry, { adds, ratesFollow: followsCounts(line) }) : line;
  const confirmLine = () => {
    if (!count.isTaken()) return;
    if (!isLineCounted(counted)) return Toast.info($t({ defaultMessage: '请输入盘点数量' }));
    const hasUnitError = !units.some(({ label }) => label === line.itemUseUnit) || undefined;
    replaceCountedLine(item, { ...counted, hasUnitError });
    navigation.goBack();
  };

  return (
    <LineEditor
      head={
        <GoodsView
          itemName={item.itemName}
          itemSpec={item.itemSpec}
          posImageDTOS={pictures}
          bordered={false}
          barcode={item.itemBarcodes}
          extra={[
            <StoredSalePrice key="price" item={line} />,
            <ItemInventory
              key="stock"
              branchRdc
              itemNum={item.itemNum}
              itemLotNumber={line.itemLotNumber}
              itemUnit={item.itemUnit}
              itemUseUnit={line.itemUseUnit}
              itemUseRate={rateOf(line)}
              storehouseNum={storehouseNum}
              branchNum={branchNum}
              showItemAssistAmount={isAssisted(line)}
            />,
          ]}
        />
      }
      fields={[]}
      entered={counted}
      onConfirm={confirmLine}
    >
      <CountFields
        line={line}
        count={count}
        before={line}
        adds={adds}
        onAdds={(on) => changeSetting(settingAt('stockTakingAdd'), on)}
      />
      {units.length > 1 && (
        <PickerItem
          title={$t({ defaultMessage: '盘点单位' })}
          data={units.map(({ label }) => ({ value: label, label }))}
          value={line.itemUseUnit}
          onChange={changeUnit}
        />
      )}
      {showLotNumber(item.itemCostMode) && (
        <PickItem
          title={$t({ defaultMessage: '批次' })}
          extra={line.itemLotNumber}
          disabled={!isConnected}
          pick={() => pickLot({ itemNum: item.itemNum, branchNum, storehouseNum })}
          onChange={takeLot}
        />
      )}
      <LineMemo line={line} placeholder={$t({ defaultMessage: '输入备注' })} maxLength={100} onChange={setLine} />
    </LineEditor>
  );
}

export const StackScreen = defineScreen<Params>({
  name: 'vio/stock-taking/detail',
  component: CountLine,
  options: { title: $t({ defaultMessage: '商品盘点' }) },
});
