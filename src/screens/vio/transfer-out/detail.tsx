import { useLoad } from '#/components/hooks/useLoad';
import { useLotUnits } from '#/components/hooks/useLotUnits';
import { confirm } from '#/components/overlay/ask';
import { Modal } from '#/components/overlay/Modal';
import { Toast } from '#/components/overlay/Toast';
import { Loaded } from '#/components/page/Loaded';
import { DatePickerItem } from '#/components/picker/DatePickerItem';
import { LotPicker } from '#/components/picker/LotPicker';
import { BatchRow } from '#/documents/BatchRow';
import { GoodsHead } from '#/documents/GoodsHead';
import { LineEditor } from '#/documents/LineEditor';
import { LineMemo } from '#/documents/LineMemo';
import { giftField, lineFields, unitChoice } from '#/documents/lineFields';
import { loadLine, type TransferLineParams } from '#/screens/vio/transfer-out/loadLine';
import { quantityIn } from '#/services/documents/quantityText';
import { useLineEdit } from '#/services/documents/useLineEdit';
import type { GoodsRecord, LotRecord } from '#/services/goods/records';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { unitPriceText } from '#/services/numbers/unitPriceText';
import { may, useMay } from '#/services/rights/may';
import { useSession } from '#/services/session/session';
import { $t } from '#/services/text/intl';
import {
  lotAtTransferPrice,
  priceAuthority,
  removeTransferLine,
  saveTransferLine,
  useTransfer,
  useTransferOrder,
} from '#/trade/transfer/out/transferDocument';
import { sentAs } from '#/trade/transfer/out/transferLines';
import type { TransferOutLine } from '#/trade/transfer/out/transferOut';

export type Params = TransferLineParams;

interface Props extends ScreenProps<TransferLineParams> {
  line: TransferOutLine;
  goods: GoodsRecord;
  isLotLine: boolean;
}

/** Edits one line of a transfer. */
function TransferLine({ navigation, line: opened, goods, isLotLine }: Props) {
  const transfer = useTransfer();
  const order = useTransferOrder(transfer);
  const setting = useSession((state) => state.setting);
  const mayPrice = useMay(priceAuthority(order));
  const { line, setLine, change, isPriceTyped, problem, adjusted } = useLineEdit(opened, sentAs({ goods, isLotLine }));
  const units = useLotUnits(line.itemNum, line.itemLotNumber, setting.enableAssistUnit, isLotLine, order.storehouseNum);

  /** A lot has its own unit, so another unit requires a new choice of the lot. */
  const chooseUnit = async (name: string) => {
    const leavesLot =
      setting.enableInventoryLnDetailRate && isLotLine && !!line.itemLotNumber && name !== goods.itemUnit;
    if (leavesLot) {
      if (!(await confirm($t({ defaultMessage: '批次商品单位切换成非基本单位时，请重新选择批次?' })))) return;
      setLine({ ...line, itemLotNumber: '' });
    }
    change.unit(name, units);
  };
  const chooseLot = async (chosen: LotRecord) => {
    const lot = await lotAtTransferPrice(transfer, chosen);
    if (lot) change.lot(lot);
  };

  const confirmLine = () => {
    if (problem) return Modal.error(problem);
    if (isLotLine && line.itemUseQty > 0 && !line.itemLotNumber) {
      return Modal.error($t({ defaultMessage: '请选择批次' }));
    }
    const isNothing = !line.itemUseQty && !line.itemPresentUseQty;
    if (isNothing) removeTransferLine(transfer, opened);
    else {
      const changed = { ...opened, ...adjusted(), preItemUseRate: line.preItemUseRate };
      const { itemUsePrice } = saveTransferLine(transfer, changed);
      if (isPriceTyped && itemUsePrice !== changed.itemUsePrice)
        Toast.info($t({ defaultMessage: '单价已调整为{price}' }, { price: unitPriceText(itemUsePrice) }));
    }
    navigation.goBack();
  };

  return (
    <LineEditor
      head={
        <GoodsHead
          line={line}
          goods={goods}
          barcode={line.itemBarcode || line.itemBarcodes}
          extra={[
            may('库存查询') &&
              $t(
                { defaultMessage: '库存：{quantity}' },
                { quantity: quantityIn(Number(goods.itemInventoryQty) || 0, goods.itemUnit) },
              ),
          ]}
        />
      }
      fields={[
        ...lineFields(line, change, {
          quantityTitle: $t({ defaultMessage: '调出数量' }),
          unit: unitChoice(line, { unit: chooseUnit }, units),
          hidden: !mayPrice,
          pricesEditable: !setting.unEditTransferOutPrice,
        }),
        { ...giftField(line, change, units), extra: line.itemPresentUnit || line.itemUseUnit },
      ]}
      entered={line}
      onConfirm={confirmLine}
    >
      {isLotLine && (
        <LotPicker
          value={line.itemLotNumber}
          itemNum={line.itemNum}
          storehouseNum={order.storehouseNum}
          onChangeItem={chooseLot}
        />
      )}
      <BatchRow line={line} storehouseNum={order.storehouseNum} onChange={(batch) => setLine({ ...line, ...batch })} />
      <DatePickerItem
        title={$t({ defaultMessage: '生产日期' })}
        mode="date"
        value={line.itemProductDate}
        maxDate="today"
        onChange={(itemProductDate) => setLine({ ...line, itemProductDate })}
      />
      <LineMemo line={line} onChange={setLine} />
    </LineEditor>
  );
}

function TransferLineScreen(props: ScreenProps<TransferLineParams>) {
  const transfer = useTransfer();
  const { params } = props.route;
  const line = useLoad(() => loadLine(transfer, params), [transfer, params]);
  return <Loaded from={line}>{(loaded) => <TransferLine {...props} {...loaded} />}</Loaded>;
}

export const StackScreen = defineScreen<TransferLineParams>({
  name: 'vio/transfer-out/detail',
  component: TransferLineScreen,
  options: { title: $t({ defaultMessage: '商品详情' }) },
});
