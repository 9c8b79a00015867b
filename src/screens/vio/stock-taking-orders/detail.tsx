import { useState } from 'react';
import { BranchSalePrice } from '#/components/goods/BranchSalePrice';
import { useLoad } from '#/components/hooks/useLoad';
import { ListItem } from '#/components/list/ListItem';
import { Money } from '#/components/money/Money';
import { Price } from '#/components/money/Price';
import { Modal } from '#/components/overlay/Modal';
import { Loaded } from '#/components/page/Loaded';
import { LotPicker } from '#/components/picker/LotPicker';
import { Text } from '#/components/text/Text';
import { useDocumentState } from '#/documents/documentStore';
import { GoodsHead } from '#/documents/GoodsHead';
import { LineEditor } from '#/documents/LineEditor';
import { LineMemo } from '#/documents/LineMemo';
import { useDocument } from '#/documents/openDocument';
import { lineMoney } from '#/services/documents/lineMoney';
import { quantityIn } from '#/services/documents/quantityText';
import { getFullItemDetail } from '#/services/goods/goodsInfoService';
import { showLotNumber } from '#/services/goods/isLotItem';
import type { GoodsRecord, LotRecord } from '#/services/goods/records';
import { rateOf } from '#/services/goods/units';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { product } from '#/services/numbers/round';
import { getSession } from '#/services/session/session';
import { $t } from '#/services/text/intl';
import { CountFields, useCountEntry } from '#/trade/stock/count/CountFields';
import { hidesPrices, savedCountSlice, useSeesDifferences } from '#/trade/stock/count/countDocument';
import {
  countDifference,
  hasOwnWeight,
  inUseUnit,
  isLineCounted,
  recounted,
  withCount,
} from '#/trade/stock/count/countedQuantity';
import { perUseUnit, type StockTakingLine } from '#/trade/stock/count/stockTaking';
import { STOCK_PRICE } from '#/trade/stock/stockQuery';

export interface Params {
  doc: string | undefined;
  item: StockTakingLine;
  /** False only shows the line. */
  editable: boolean;
  /** Whether counts are added up. The order keeps the choice for its next line. */
  switchValue: boolean;
  onSwitchChange: (adds: boolean) => void;
}

/** Whether the rate of a line follows its counts, as with pieces that are weighed. */
const followsCounts = (line: StockTakingLine): boolean => hasOwnWeight(line) && getSession().setting.enableAssistUnit;

const FIGURES = ['itemQty', 'itemUseRate', 'itemPrice'] as const;

/** Returns the line with the units and the cost of its lot, if that is in stock. */
function withLot(line: StockTakingLine, lot: LotRecord): StockTakingLine {
  const named = { ...line, itemLotNumber: lot.lotNumber, itemProductDate: lot.lotProducingDate };
  if (!(lot.lotAmount > 0)) return named;
  const itemPrice = lot.lotCostPrice ?? line.itemPrice;
  const changed = { ...named, itemUseUnit: lot.lotUseUnit, itemUseRate: lot.lotRate || 1, itemPrice };
  const counted = perUseUnit(recounted(line, changed, followsCounts(changed)), line);
  return { ...counted, itemUsePrice: itemPrice && product(rateOf(counted), itemPrice) };
}

/** Edits one line of a saved count. */
function SavedLine({ navigation, route, goods }: ScreenProps<Params> & { goods: GoodsRecord }) {
  const { item, editable, switchValue, onSwitchChange } = route.params;
  const document = useDocument(savedCountSlice);
  const order = useDocumentState(document, (state) => state.order);
  const seesDifferences = useSeesDifferences();
  const [line, setLine] = useState<StockTakingLine>(() => ({
    ...item,
    // A line that wasn't counted has no quantity, not 0.
    itemQty: item.itemQty ?? (isLineCounted(item) ? inUseUnit(item.itemUseQty!, item).itemQty : undefined),
  }));
  const [adds, setAdds] = useState(switchValue);
  const count = useCountEntry(followsCounts);
  const counted = count.entry ? withCount(line, count.entry, { adds, ratesFollow: followsCounts(line) }) : line;
  const showsPrice = !hidesPrices(order);
  const inUnit = (quantity: number | undefined, digits: number, unit = line.itemUseUnit) =>
    quantityIn(quantity, unit, digits);

  const takeLot = (lot: LotRecord) => {
    const isTaken = order.details.some(
      (other) =>
        other.orderDetailNum !== item.orderDetailNum &&
        other.itemNum === item.itemNum &&
        other.itemLotNumber === lot.lotNumber,
    );
    if (isTaken) return Modal.error($t({ defaultMessage: '商品该批次已存在' }));
    const changed = withLot(line, lot);
    setLine(changed);
    count.repack(line, changed);
  };
  const confirmLine = () => {
    if (editable) {
      if (!count.isTaken()) return;
      // A remark doesn't change the money, and goods with an unknown price don't cost 0.
      const keepsMoney = counted.itemPrice === undefined || FIGURES.every((figure) => counted[figure] === item[figure]);
      const worth = {
        itemUsePrice: product(counted.itemPrice ?? 0, rateOf(counted)),
        itemMoney: lineMoney(counted),
      };
      document.dispatch(savedCountSlice.actions.setItem(keepsMoney ? counted : { ...counted, ...worth }));
    }
    navigation.goBack();
  };

  const difference = seesDifferences && (
    <ListItem title={$t({ defaultMessage: '盈亏数量' })} extra={inUnit(countDifference(counted), 4)} />
  );
  const remark = (
    <LineMemo
      line={line}
      placeholder={$t({ defaultMessage: '输入备注' })}
      editable={editable}
      maxLength={100}
      onChange={setLine}
    />
  );
  return (
    <LineEditor
      head={
        <GoodsHead
          line={item}
          goods={goods}
          showImage={!!goods.posImageDTOS?.length}
          barcode={item.itemBarcodes}
          extra={[
            showsPrice && (
              <Price key="price" price={line.itemUsePrice || 0} unit={line.itemUseUnit} authority={STOCK_PRICE} />
            ),
            <BranchSalePrice key="sale" itemNum={item.itemNum} itemUnit={item.itemUnit} />,
          ]}
        />
      }
      fields={[]}
      entered={counted}
      onConfirm={confirmLine}
      beside={
        editable &&
        showsPrice && (
          <Text size="h3" color="dark">
            {$t({ defaultMessage: '小计：' })}
            <Money
              price={lineMoney({ itemPrice: line.itemPrice, itemQty: count.entry?.itemQty })}
              authority={STOCK_PRICE}
            />
          </Text>
        )
      }
    >
      {editable ? (
        <CountFields
          line={line}
          count={count}
          before={line}
          adds={adds}
          onAdds={(on) => {
            setAdds(on);
            onSwitchChange(on);
          }}
        >
          {seesDifferences && (
            <ListItem title={$t({ defaultMessage: '当前库存量' })} extra={inUnit(line.itemInventoryUseQty, 4)} />
          )}
          {difference}
          {showLotNumber(item.itemCostMode) && (
            <LotPicker
              value={line.itemLotNumber}
              itemNum={item.itemNum}
              storehouseNum={order.storehouseNum}
              onChangeItem={takeLot}
            />
          )}
          {remark}
        </CountFields>
      ) : (
        <>
          <ListItem title={$t({ defaultMessage: '盘点数量：' })} extra={inUnit(line.itemUseQty, 3)} />
          <ListItem title={$t({ defaultMessage: '基本数量：' })} extra={inUnit(line.itemQty, 3, line.itemUnit)} />
          {difference}
          {!!item.itemLotNumber && <ListItem title={$t({ defaultMessage: '批次号：' })} extra={item.itemLotNumber} />}
          {remark}
        </>
      )}
    </LineEditor>
  );
}

function SavedLineScreen(props: ScreenProps<Params>) {
  const { itemNum } = props.route.params.item;
  const { branchNum } = useDocument(savedCountSlice).get().order;
  const found = useLoad(async () => {
    const goods = await getFullItemDetail({ itemNumString: String(itemNum), branchNum, queryAll: true });
    if (!goods) throw new Error($t({ defaultMessage: '查询商品异常，请稍后再试' }));
    return goods;
  }, [itemNum, branchNum]);
  return <Loaded from={found}>{(goods) => <SavedLine {...props} goods={goods} />}</Loaded>;
}

export const StackScreen = defineScreen<Params>({
  name: 'vio/stock-taking-orders/detail',
  component: SavedLineScreen,
  options: { title: $t({ defaultMessage: '商品明细' }) },
});
