import { useLoad } from '#/components/hooks/useLoad';
import { ListItem } from '#/components/list/ListItem';
import { Modal } from '#/components/overlay/Modal';
import { Loaded } from '#/components/page/Loaded';
import { DatePickerItem } from '#/components/picker/DatePickerItem';
import { LotPicker } from '#/components/picker/LotPicker';
import { GoodsHead } from '#/documents/GoodsHead';
import { LineEditor } from '#/documents/LineEditor';
import { LineMemo } from '#/documents/LineMemo';
import { bookedMoney } from '#/services/documents/lineMoney';
import { useLineEdit } from '#/services/documents/useLineEdit';
import { goodsToday } from '#/services/goods/goodsToday';
import { isLotItem } from '#/services/goods/isLotItem';
import type { GoodsRecord, LotRecord } from '#/services/goods/records';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { round } from '#/services/numbers/round';
import { $t } from '#/services/text/intl';
import type { BranchProcessLine } from '#/trade/production/receipt/branchProcess';
import { searchGoodsToProduce } from '#/trade/production/receipt/branchProcessService';
import { madeAs } from '#/trade/production/receipt/madeLines';
import {
  saveProcessLine,
  useIsProductionEditable,
  useProcess,
  useProcessOrder,
} from '#/trade/production/receipt/processDocument';

export interface Params {
  item: BranchProcessLine;
  branchNum: number;
  doc: string | undefined;
}

interface Props extends ScreenProps<Params> {
  goods: GoodsRecord;
}

/** Edits one line of made goods. */
function ProcessLine({ navigation, route, goods }: Props) {
  const { item, branchNum } = route.params;
  const process = useProcess();
  const order = useProcessOrder(process);
  const isEditable = useIsProductionEditable(order);
  const isLotLine = isLotItem({ itemCostMode: item.itemCostMode, branchNum });
  const { line, setLine, change, problem, adjusted } = useLineEdit<BranchProcessLine>(
    item,
    madeAs({ goods, isLotLine }),
  );

  const confirmLine = () => {
    if (!(line.itemUseQty > 0)) return Modal.error($t({ defaultMessage: '请填写正确数量' }));
    if (problem) return Modal.error(problem);
    saveProcessLine(process, { ...item, ...adjusted() });
    navigation.goBack();
  };
  const chooseLot = (lot: LotRecord) => change.lot(lot, { itemProductDate: lot.lotProducingDate });

  return (
    <LineEditor
      head={
        <GoodsHead
          line={item}
          goods={goods}
          barcode={item.itemBarcode}
          extra={[$t({ defaultMessage: '单位：{unit}' }, { unit: goods.itemInventoryUnit ?? '' })]}
        />
      }
      fields={[
        {
          title: $t({ defaultMessage: '数量({unit})' }, { unit: line.itemUseUnit }),
          value: line.itemUseQty,
          onChange: change.useQty,
          editable: isEditable,
        },
        {
          title: $t({ defaultMessage: '基本数量({unit})' }, { unit: line.itemUnit }),
          value: line.itemQty,
          onChange: change.qty,
          editable: isEditable,
        },
      ]}
      entered={line}
      onConfirm={isEditable ? confirmLine : undefined}
    >
      <ListItem
        title={$t({ defaultMessage: '基本单价(元)' })}
        extra={round(line.itemPrice || 0, 4, 'halfUp').toFixed(4)}
      />
      <ListItem title={$t({ defaultMessage: '金额' })} extra={bookedMoney(line).toFixed(2)} />
      {isLotLine && (
        <LotPicker
          value={line.itemLotNumber}
          itemNum={line.itemNum}
          storehouseNum={order.storehouseNum}
          disabled={!isEditable}
          onChangeItem={chooseLot}
        />
      )}
      <DatePickerItem
        title={$t({ defaultMessage: '生产日期' })}
        mode="date"
        format="YYYY-MM-DD HH:mm:ss"
        disabled={!isEditable}
        value={line.itemProductDate}
        onChange={(itemProductDate) => setLine({ ...line, itemProductDate })}
      />
      <LineMemo
        line={line}
        placeholder={$t({ defaultMessage: '填写备注' })}
        maxLength={125}
        editable={isEditable}
        onChange={setLine}
      />
    </LineEditor>
  );
}

const readGoods = ({ item, branchNum }: Params): Promise<GoodsRecord> =>
  goodsToday(searchGoodsToProduce, item, { branchNum }, $t({ defaultMessage: '查询商品异常，请稍后再试' }));

function ProcessLineScreen(props: ScreenProps<Params>) {
  const { params } = props.route;
  const goods = useLoad(() => readGoods(params), [params]);
  return <Loaded from={goods}>{(found) => <ProcessLine {...props} goods={found} />}</Loaded>;
}

export const StackScreen = defineScreen<Params>({
  name: 'vio/branch-process/detail',
  component: ProcessLineScreen,
  options: { title: $t({ defaultMessage: '商品明细' }) },
});
