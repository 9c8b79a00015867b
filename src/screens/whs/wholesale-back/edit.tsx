import { useState } from 'react';
import { useLoad } from '#/components/hooks/useLoad';
import { useUnitsByGoods } from '#/components/hooks/useUnitsByGoods';
import { ListItem } from '#/components/list/ListItem';
import { Price } from '#/components/money/Price';
import { Modal } from '#/components/overlay/Modal';
import { Loaded } from '#/components/page/Loaded';
import { LotPicker } from '#/components/picker/LotPicker';
import { Balance } from '#/devices/scale/Balance';
import { GoodsHead } from '#/documents/GoodsHead';
import { LineEditor, type NumberField } from '#/documents/LineEditor';
import { giftField, lineFields, unitChoice } from '#/documents/lineFields';
import { quantityIn } from '#/services/documents/quantityText';
import { useLineEdit } from '#/services/documents/useLineEdit';
import { goodsToday } from '#/services/goods/goodsToday';
import { showLotNumber } from '#/services/goods/isLotItem';
import type { LotRecord } from '#/services/goods/records';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { product, quotient } from '#/services/numbers/round';
import { may } from '#/services/rights/may';
import { isSupermarket } from '#/services/session/productLine';
import { useSession } from '#/services/session/session';
import { $t } from '#/services/text/intl';
import { ProductionDate } from '#/trade/wholesale/ProductionDate';
import {
  lotToReturn,
  mayCountReturn,
  mayEditReturn,
  returnedAs,
  saveWholesaleReturnLine,
  useWholesaleReturn,
  useWholesaleReturnOrder,
  WHOLESALE_RETURN_PRICE,
  WHOLESALE_RETURN_PRICE_EDIT,
} from '#/trade/wholesale/return/returnDocument';
import { searchWholesaleReturnGoods } from '#/trade/wholesale/return/wholesaleBackService';
import type { WholesaleReturnOrder } from '#/trade/wholesale/return/wholesaleReturn';
import type { WholesaleGoods, WholesaleLine } from '#/trade/wholesale/wholesaleLines';

export interface Params {
  doc: string | undefined;
  item: WholesaleLine;
  /** Read by the screen unless given. */
  goods?: WholesaleGoods;
}

const yuan = () => $t({ defaultMessage: '元' });

interface HeadProps extends Pick<Params, 'item'> {
  goods: WholesaleGoods;
  /** The stock in base units. */
  stock: number;
  /** The edited line. */
  line: Pick<WholesaleLine, 'itemUseUnit' | 'itemUseRate'>;
}

/** Shows the goods with the original price of the line, and their stock in the storehouse. */
function ReturnLineHead({ item, goods, stock, line: { itemUseUnit, itemUseRate } }: HeadProps) {
  const sees = useSession(({ setting }) => !setting.centerInvenoryIgnore) && may('库存查询');
  return (
    <GoodsHead
      line={item}
      goods={goods}
      extra={[
        sees &&
          $t(
            { defaultMessage: '库存：{stock}' },
            { stock: quantityIn(quotient(stock, itemUseRate || 1), itemUseUnit) },
          ),
      ]}
    >
      <Price
        price={product(item.itemPrice || 0, item.itemUseRate || 1)}
        unit={item.itemUseUnit}
        authority={WHOLESALE_RETURN_PRICE}
      />
    </GoodsHead>
  );
}

/** Edits the returned quantity of a product, counted or weighed. */
function ReturnLine({ navigation, route, goods }: ScreenProps<Params> & { goods: WholesaleGoods }) {
  const { item } = route.params;
  const document = useWholesaleReturn();
  const order = useWholesaleReturnOrder(document);
  const setting = useSession((state) => state.setting);
  const preferences = useSession((state) => state.preferences);
  const editable = mayEditReturn(order);
  const mayCount = mayCountReturn(order);
  const isWeighed = mayCount && preferences.enableScale;
  const pricesEditable = editable && may(WHOLESALE_RETURN_PRICE_EDIT);
  const isLotLine = showLotNumber(goods.itemCostMode);

  const { line, setLine, change, scale, addUp, problem } = useLineEdit(
    item,
    returnedAs(item, order, { goods, isLotLine }),
  );
  const [stock, setStock] = useState(goods.itemInventoryQty ?? 0);

  const units = useUnitsByGoods(goods, {
    itemNum: line.itemNum,
    itemLotNumber: line.itemLotNumber,
    enableAssistUnit: setting.enableAssistUnit,
    isLotItem: isLotLine,
    storehouseNum: order.storehouseNum,
  });
  const offered = item.itemGradeNum && isSupermarket() ? [{ label: item.itemUseUnit, value: item.itemUseRate }] : units;

  const chooseLot = async (chosen: LotRecord) => {
    const lot = await lotToReturn(document, line, chosen);
    if (!lot) return;
    setStock(lot.lotAmount);
    change.lot(lot, { itemProductDate: lot.lotProducingDate });
  };
  const confirmLine = () => {
    if (!line.itemUseQty && !line.itemPresentUseQty) {
      return Modal.error($t({ defaultMessage: '数量不可以为0' }));
    }
    if (isLotLine && !line.itemLotNumber) {
      return Modal.error($t({ defaultMessage: '请选择批次' }));
    }
    if (problem) return Modal.error(problem);
    saveWholesaleReturnLine(document, line);
    navigation.goBack();
  };

  const [useQty, usePrice, qty, price, money] = lineFields(line, change, {
    quantityTitle: $t({ defaultMessage: '退货数量' }),
    unit: unitChoice(line, change, offered, mayCount),
    hidden: false,
    pricesEditable,
  });
  const priced = (field: NumberField, title = field.title) =>
    may(WHOLESALE_RETURN_PRICE) && { ...field, title, extra: yuan() };

  return (
    <LineEditor
      head={<ReturnLineHead item={item} goods={goods} stock={stock} line={line} />}
      fields={[
        { ...useQty, editable: mayCount, autoFocus: !isWeighed },
        priced(usePrice, $t({ defaultMessage: '退货单价' })),
        { ...qty, editable: mayCount },
        priced(price),
        priced(money, $t({ defaultMessage: '商品金额' })),
        giftField(line, change, offered, editable),
      ]}
      entered={line}
      onConfirm={editable ? confirmLine : undefined}
      beside={isWeighed && <Balance.AddUp onPress={addUp} />}
    >
      {isLotLine && mayCount && (
        <LotPicker
          value={line.itemLotNumber}
          itemNum={line.itemNum}
          storehouseNum={order.storehouseNum}
          onChangeItem={(lot) => void chooseLot(lot)}
        />
      )}
      {isLotLine && !mayCount && <ListItem title={$t({ defaultMessage: '批次号' })} extra={line.itemLotNumber} />}
      {!isLotLine && (
        <ProductionDate
          value={line.itemProductDate}
          onChange={editable ? (itemProductDate) => setLine({ ...line, itemProductDate }) : undefined}
        />
      )}
      {isWeighed && <Balance {...scale} />}
    </LineEditor>
  );
}

/** Reads the current goods of a line. */
const readGoods = (
  { branchNum, clientFid, storehouseNum }: WholesaleReturnOrder,
  line: WholesaleLine,
): Promise<WholesaleGoods> =>
  goodsToday(
    searchWholesaleReturnGoods,
    line,
    { branchNum, clientFid, storehouseNum, queryCategoryParam: true },
    $t({ defaultMessage: '查询商品异常，请稍后再试' }),
  );

function ReturnLineScreen(props: ScreenProps<Params>) {
  const document = useWholesaleReturn();
  const { item, goods: known } = props.route.params;
  const goods = useLoad(async () => known ?? (await readGoods(document.get().order, item)), [document, item, known]);
  return <Loaded from={goods}>{(found) => <ReturnLine {...props} goods={found} />}</Loaded>;
}

export const StackScreen = defineScreen<Params>({
  name: 'whs/wholesale-back/edit',
  component: ReturnLineScreen,
  options: { title: $t({ defaultMessage: '商品明细' }) },
});
