import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { HeaderOrder } from '#/components/header/HeaderOrder';
import { useRequest } from '#/components/hooks/useRequest';
import { CompactModalTextInputItem } from '#/components/input/CompactInputItems';
import { CompactList } from '#/components/list/CompactList';
import { CompactListItem } from '#/components/list/CompactListItem';
import { CameraScanner } from '#/components/media/CameraScanner';
import { Page } from '#/components/page/Page';
import { CodeEntry } from '#/documents/CodeEntry';
import { QuantityDialog } from '#/screens/vio/stock-taking/QuantityDialog';
import { countedKey } from '#/services/documents/lineKey';
import { getBarcode } from '#/services/goods/barcode';
import { isLotItem } from '#/services/goods/isLotItem';
import { checkBarCode } from '#/services/goods/scaleLabel';
import { hasNetwork } from '#/services/http/network';
import { navigate } from '#/services/navigation/rootNavigation';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { round } from '#/services/numbers/round';
import { getSession } from '#/services/session/session';
import { $t } from '#/services/text/intl';
import { counting, replaceCountedLine, saveCountedLine, useCountedOrder } from '#/trade/stock/count/countDocument';
import { asShown, type Counted, isLineCounted, withCount, withMore } from '#/trade/stock/count/countedQuantity';
import { labelCount } from '#/trade/stock/count/labelCount';
import type { StockTakingLine, StockTakingOrder } from '#/trade/stock/count/stockTaking';
import { type ScanMode, scanCountedGoods } from '#/trade/stock/count/stockTakingLookup';

export interface Params {
  /** "orders" for an order that was opened from the list of saved ones. */
  from?: 'orders';
}

/** Returns the line of the order, or the scanned one if the order has no count of it. */
const currentLine = ({ details }: StockTakingOrder, scanned: StockTakingLine | undefined) =>
  scanned && (details.find((line) => isLineCounted(line) && countedKey(line) === countedKey(scanned)) ?? scanned);

/** Counts goods by scanning them one after the other, without a network. */
function ScanCount() {
  const order = useCountedOrder();
  const [scanned, setScanned] = useState<{ line: StockTakingLine; barcode: string }>();
  const [asked, setAsked] = useState<{ start?: Counted }>();
  const line = currentLine(order, scanned?.line);
  const shown = line && asShown(line);

  const countOne = (found: StockTakingLine) => saveCountedLine(withMore(currentLine(counting.get().order, found)!));
  const { run: readLabel } = useRequest(labelCount, { onSuccess: (start) => setAsked({ start }) });
  const find = async (code: string, mode: ScanMode) => {
    const goodsCode = mode === 'code' ? code : checkBarCode(code, getSession().setting.barcodeParams.preBarcode);
    const found = await scanCountedGoods(goodsCode, mode);
    if (!found) return;
    // Only the order stores the count, as it can be removed there while this screen stays open.
    setScanned({
      line: { ...found, itemUseQty: undefined, itemQty: undefined },
      barcode: mode === 'code' ? getBarcode(found.itemBarcodes) : goodsCode,
    });
    const { enableScanMode, enableScanAddMode } = getSession().preferences;
    if (enableScanMode && enableScanAddMode) return countOne(found);
    if (goodsCode !== code && (await hasNetwork())) await readLabel(code, found);
    else setAsked({});
  };

  const count = (counted: Counted) => {
    const target = currentLine(counting.get().order, line);
    if (target) saveCountedLine(withCount(target, counted, { adds: getSession().preferences.stockTakingAdd }));
  };
  const changeMemo = (itemMemo: string) => {
    if (!line || !scanned) return;
    // A saved order also has lines that weren't counted yet.
    const held = order.details.find((each) => countedKey(each) === countedKey(line));
    if (held) replaceCountedLine(held, { ...held, itemMemo });
    // Without a count the remark is kept here until there is one.
    if (!isLineCounted(line)) setScanned({ ...scanned, line: { ...line, itemMemo } });
  };

  return (
    <Page>
      <CompactList>
        <CompactListItem title={$t({ defaultMessage: '商品名称' })}>{line?.itemName ?? ''}</CompactListItem>
        <CompactModalTextInputItem
          required
          title={$t({ defaultMessage: '商品代码' })}
          modalTitle={$t({ defaultMessage: '输入商品代码' })}
          placeholder={$t({ defaultMessage: '输入商品代码搜索' })}
          value={line?.itemCode ?? ''}
          onChangeText={(code) => void find(code.trim(), 'code')}
        />
        <CompactListItem title={$t({ defaultMessage: '规格' })}>{line?.itemSpec ?? ''}</CompactListItem>
        <CompactListItem
          title={$t({ defaultMessage: '盘点数量' })}
          extra={shown?.itemUseUnit}
          onPress={line && (() => setAsked({}))}
        >
          {shown && isLineCounted(shown) ? String(round(shown.itemUseQty!, 3)) : ''}
        </CompactListItem>
        <CompactModalTextInputItem
          title={$t({ defaultMessage: '备注' })}
          modalTitle={$t({ defaultMessage: '输入备注' })}
          placeholder={$t({ defaultMessage: '输入备注' })}
          editable={!!line}
          value={line?.itemMemo ?? ''}
          onChangeText={changeMemo}
        />
        {line && isLotItem({ itemCostMode: line.itemCostMode, branchNum: order.branchNum }) && (
          <CompactListItem title={$t({ defaultMessage: '批次' })}>{line.itemLotNumber || ''}</CompactListItem>
        )}
        <CodeEntry required value={scanned?.barcode ?? ''} onCode={(code) => find(code, 'barcode')} />
      </CompactList>
      {asked && line && (
        <QuantityDialog line={line} start={asked.start} onCount={count} onClose={() => setAsked(undefined)} />
      )}
    </Page>
  );
}

function OpenOrder({ from }: Params) {
  const { details } = useCountedOrder();
  return (
    <View style={styles.header}>
      <HeaderOrder amount={details.length} onPress={() => navigate('vio/stock-taking/order', { from })} />
      <CameraScanner />
    </View>
  );
}

const styles = StyleSheet.create({ header: { flexDirection: 'row', alignItems: 'center' } });

export const StackScreen = defineScreen<Params>({
  name: 'vio/stock-taking/scan-result',
  component: (_: ScreenProps<Params>) => <ScanCount />,
  options: ({ route }) => ({
    title: $t({ defaultMessage: '库存盘点' }),
    headerRight: () => <OpenOrder from={route.params?.from} />,
  }),
});
