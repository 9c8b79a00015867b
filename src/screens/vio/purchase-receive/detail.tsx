import dayjs from 'dayjs';
import { useLoad } from '#/components/hooks/useLoad';
import { InputItem } from '#/components/input/InputItem';
import { Modal } from '#/components/overlay/Modal';
import { Loaded } from '#/components/page/Loaded';
import { DatePickerItem } from '#/components/picker/DatePickerItem';
import { Balance } from '#/devices/scale/Balance';
import { GoodsHead } from '#/documents/GoodsHead';
import { LineEditor } from '#/documents/LineEditor';
import { LineMemo } from '#/documents/LineMemo';
import { giftField, lineFields, unitChoice } from '#/documents/lineFields';
import {
  isFreshEnough,
  type LoadedLine,
  loadReceiptLine,
  problemOf,
} from '#/screens/vio/purchase-receive/loadReceiptLine';
import { isLotItem } from '#/services/goods/isLotItem';
import { unitsOf } from '#/services/goods/units';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { useMay } from '#/services/rights/may';
import { useSession } from '#/services/session/session';
import { $t } from '#/services/text/intl';
import { expiryOf, withExpiry, withReceiptProductDate } from '#/trade/purchase/receipt/productDates';
import type { ReceiveOrderLine } from '#/trade/purchase/receipt/receipt';
import {
  RECEIVE_PRICE,
  removeReceiptLine,
  saveReceiptLine,
  usePurchaseReceipt,
  useReceiptOrder,
} from '#/trade/purchase/receipt/receiptDocument';
import { arrivingPurchases } from '#/trade/purchase/receipt/receiptLines';
import { receiptPriceFacts } from '#/trade/purchase/receipt/receiptPrices';
import { useArrivingLine } from '#/trade/receiving/useArrivingLine';

export interface Params {
  doc: string | undefined;
  item: ReceiveOrderLine;
}

/** Edits the quantity, price and production date of a received product. */
function ReceiptLine({ navigation, route, line: opened, goods, limits }: ScreenProps<Params> & LoadedLine) {
  const receipt = usePurchaseReceipt();
  const { branchNum = 0 } = useReceiptOrder(receipt);
  const setting = useSession((state) => state.setting);
  const mayPrice = useMay(RECEIVE_PRICE);
  const enableScale = useSession(({ preferences }) => preferences.enableScale);
  const isLotLine = isLotItem({ itemCostMode: opened.itemCostMode, branchNum });
  const edit = useArrivingLine(arrivingPurchases, opened, { goods, isLotLine });
  const { line, setLine, change } = edit;
  const units = unitsOf(goods, { enableAssistUnit: setting.enableAssistUnit, enableItemUnit: true });
  const validPeriod = goods.itemValidPeriod || 0;
  const shelf = () => ({ validPeriod, lotRule: setting.lotNumberAutoRule, now: new Date() });

  const confirmLine = async () => {
    const problem = problemOf(line, limits) ?? edit.problem;
    if (problem) return Modal.error(problem);
    if (!(await isFreshEnough(line, goods))) return;
    // Removes the line without the new grade, as the goods would otherwise be listed twice.
    const { item } = route.params;
    if (item.itemGradeNum !== line.itemGradeNum) removeReceiptLine(receipt, item);
    saveReceiptLine(receipt, {
      ...edit.adjusted(),
      preItemUseRate: undefined,
      isCounted: true,
      confirmed: true,
      noDate: line.itemProductDate ? false : undefined,
    });
    navigation.goBack();
  };

  const [useQty, ...others] = lineFields(line, change, {
    quantityTitle: $t({ defaultMessage: '收货数量' }),
    unit: unitChoice(line, change, units),
    hidden: !mayPrice,
  });
  return (
    <LineEditor
      head={<GoodsHead line={line} goods={goods} barcode={line.itemBarcodes} extra={receiptPriceFacts(line, goods)} />}
      fields={[{ ...useQty, autoFocus: !enableScale }, ...others, giftField(line, change, units)]}
      entered={[line, edit.scale.entries > 0]}
      onConfirm={confirmLine}
    >
      {enableScale && <Balance {...edit.scale} />}
      <DatePickerItem
        title={$t({ defaultMessage: '生产日期' })}
        mode="date"
        required={line.itemNeedProductDate}
        value={line.itemProductDate}
        maxDate="today"
        onChange={(date) => setLine(withReceiptProductDate(line, date, shelf()))}
      />
      <DatePickerItem
        title={$t({ defaultMessage: '到期日期' })}
        mode="date"
        value={expiryOf(line.itemProductDate, validPeriod)}
        maxDate={dayjs().add(validPeriod, 'day')}
        onChange={(date) => setLine(withExpiry(line, date, shelf()))}
      />
      <InputItem
        title={$t({ defaultMessage: '批次' })}
        value={line.itemLotNumber ?? ''}
        maxLength={50}
        onChangeText={(itemLotNumber) => setLine({ ...line, itemLotNumber })}
      />
      <LineMemo line={line} maxLength={100} onChange={setLine} />
    </LineEditor>
  );
}

function ReceiptLineScreen(props: ScreenProps<Params>) {
  const receipt = usePurchaseReceipt();
  const { item } = props.route.params;
  const line = useLoad(() => loadReceiptLine(receipt, item), [receipt, item]);
  return <Loaded from={line}>{(loaded) => <ReceiptLine {...props} {...loaded} />}</Loaded>;
}

export const StackScreen = defineScreen<Params>({
  name: 'vio/purchase-receive/detail',
  component: ReceiptLineScreen,
  options: { title: $t({ defaultMessage: '商品明细' }) },
});
