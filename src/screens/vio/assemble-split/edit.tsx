import { useLoad } from '#/components/hooks/useLoad';
import { useUnitsByGoods } from '#/components/hooks/useUnitsByGoods';
import { InputItem } from '#/components/input/InputItem';
import { Price } from '#/components/money/Price';
import { Modal } from '#/components/overlay/Modal';
import { Loaded } from '#/components/page/Loaded';
import { LotPicker } from '#/components/picker/LotPicker';
import { GoodsHead } from '#/documents/GoodsHead';
import { AS_PRICE, LineEditor } from '#/documents/LineEditor';
import { unitChoice } from '#/documents/lineFields';
import { bookedMoney } from '#/services/documents/lineMoney';
import { useLineEdit } from '#/services/documents/useLineEdit';
import { isLotItem } from '#/services/goods/isLotItem';
import type { GoodsRecord } from '#/services/goods/records';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { useMay } from '#/services/rights/may';
import { useSession } from '#/services/session/session';
import { $t } from '#/services/text/intl';
import type { AssembleSplitLine, AssembleSplitOrder } from '#/trade/production/assembly/assembleSplit';
import {
  assembleSplitStock,
  assemblyPrice,
  changeOrder,
  kitFromLine,
  putLine,
  STOCK_RIGHT,
  useAssembly,
  useAssemblyOrders,
  useIsAssembleSplitEditable,
} from '#/trade/production/assembly/assembleSplitDocument';
import { countsAssisted, getAssembleSplitGoods } from '#/trade/production/assembly/assembleSplitService';
import { isAsDefined } from '#/trade/production/assembly/kitMoney';

export interface Params {
  item: AssembleSplitLine;
  /** The index of the order in the document. */
  index: number;
  /** Whether the line is a part of the kit, not the kit itself. */
  isDetailGood?: boolean;
  doc: string | undefined;
}

interface Props extends ScreenProps<Params> {
  order: AssembleSplitOrder;
  goods: GoodsRecord;
}

/** Edits the line of a kit, or of one of its parts. */
function AssemblyLine({ navigation, route, order, goods }: Props) {
  const { item, index, isDetailGood = false } = route.params;
  const assembly = useAssembly();
  const isEditable = useIsAssembleSplitEditable(order);
  const setting = useSession((state) => state.setting);
  const seesStock = useMay(STOCK_RIGHT);
  const isAssisted = countsAssisted(goods, setting);
  const isSplit = order.assembleSplitType === '拆分';
  const isLotLine = isLotItem({ itemCostMode: goods.itemCostMode, branchNum: order.branchNum });
  const namesLot = isSplit && isDetailGood;
  const { line, setLine, change, problem } = useLineEdit(item, {
    kind: 'assembly',
    goods,
    isLotLine,
    // Kits are defined in base units.
    isSettled: isDetailGood && isAsDefined(order, item),
  });
  const units = useUnitsByGoods(goods, {
    enableAssistUnit: isAssisted,
    itemNum: isLotLine ? item.itemNum : undefined,
    storehouseNum: order.storehouseNum,
    itemLotNumber: line.itemLotNumber,
  });
  const pricesEditable = isEditable && isSplit;

  const confirmLine = () => {
    if (!isEditable) return navigation.goBack();
    if (problem) return Modal.error(problem);
    if (!isSplit && isLotLine && !line.itemLotNumber) return Modal.error($t({ defaultMessage: '请选择批次' }));
    changeOrder(assembly, index, isDetailGood ? putLine(item, line) : kitFromLine(line));
    navigation.goBack();
  };

  return (
    <LineEditor
      head={
        <GoodsHead
          line={goods}
          barcode={goods.itemBarcode}
          extra={[
            seesStock &&
              $t({ defaultMessage: '库存：{stock}' }, { stock: assembleSplitStock(isAssisted ? item : line) }),
          ]}
        >
          <Price price={item.itemUsePrice} unit={item.itemUseUnit} />
        </GoodsHead>
      }
      fields={[
        {
          title: $t({ defaultMessage: '数量' }),
          value: line.itemUseQty,
          onChange: change.useQty,
          editable: isEditable,
          extra: unitChoice(line, change, units, isEditable),
        },
        isDetailGood && {
          title: $t({ defaultMessage: '单价' }),
          value: assemblyPrice(line, order, line.itemUsePrice, line.itemUseQty),
          onChange: change.usePrice,
          ...AS_PRICE,
          editable: pricesEditable,
        },
        isDetailGood && {
          title: $t({ defaultMessage: '金额' }),
          value: bookedMoney(line),
          onChange: change.money,
          precision: 2,
          editable: pricesEditable,
        },
        isAssisted && {
          title: $t({ defaultMessage: '基本数量' }),
          value: line.itemQty,
          onChange: change.qty,
          editable: isEditable,
          extra: line.itemUnit,
        },
        isAssisted && {
          title: $t({ defaultMessage: '基本单价' }),
          value: assemblyPrice(line, order, line.itemPrice, line.itemQty),
          onChange: change.price,
          ...AS_PRICE,
          editable: pricesEditable,
        },
      ]}
      entered={line}
      onConfirm={confirmLine}
    >
      {isLotLine && !namesLot && (
        <LotPicker
          value={line.itemLotNumber}
          itemNum={line.itemNum}
          storehouseNum={order.storehouseNum}
          disabled={!isEditable}
          onChangeItem={(lot) => change.lot(lot)}
        />
      )}
      {isLotLine && namesLot && (
        <InputItem
          title={$t({ defaultMessage: '批次' })}
          placeholder={$t({ defaultMessage: '请填写批次' })}
          maxLength={20}
          editable={isEditable}
          value={line.itemLotNumber ?? ''}
          onChangeText={(itemLotNumber) => setLine({ ...line, itemLotNumber })}
        />
      )}
    </LineEditor>
  );
}

function AssemblyLineScreen(props: ScreenProps<Params>) {
  const { item, index } = props.route.params;
  const order = useAssemblyOrders(useAssembly())[index]!;
  const { itemNum } = item;
  const { branchNum, storehouseNum } = order;
  const goods = useLoad(async () => {
    const [found] = await getAssembleSplitGoods({ itemNumString: String(itemNum), branchNum, storehouseNum });
    if (!found) throw new Error($t({ defaultMessage: '未查询到相关商品' }));
    return found;
  }, [itemNum, branchNum, storehouseNum]);
  return <Loaded from={goods}>{(found) => <AssemblyLine {...props} order={order} goods={found} />}</Loaded>;
}

export const StackScreen = defineScreen<Params>({
  name: 'vio/assemble-split/edit',
  component: AssemblyLineScreen,
  options: { title: $t({ defaultMessage: '商品明细' }) },
});
