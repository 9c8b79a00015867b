import dayjs from 'dayjs';
import { GoodsView } from '#/components/goods/GoodsView';
import { useLoad } from '#/components/hooks/useLoad';
import { useScale } from '#/components/hooks/useScale';
import { InputItem } from '#/components/input/InputItem';
import { confirm } from '#/components/overlay/ask';
import { Modal } from '#/components/overlay/Modal';
import { Loaded } from '#/components/page/Loaded';
import { DatePickerItem } from '#/components/picker/DatePickerItem';
import { DropDown } from '#/components/picker/DropDown';
import { Balance } from '#/devices/scale/Balance';
import { LineEditor } from '#/documents/LineEditor';
import { lineFields } from '#/documents/lineFields';
import { isLotItem } from '#/services/goods/isLotItem';
import { lineMoney } from '#/services/goods/lineMoney';
import { quantityBounds, quantityProblem } from '#/services/goods/quantityBounds';
import { unitsOf } from '#/services/goods/units';
import { useLineEdit } from '#/services/goods/useItemState';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { authUser } from '#/services/rules/authority';
import { getSession, useSession } from '#/services/session/session';
import { $t } from '#/services/text/intl';
import { expiryOf, withExpiry, withProductDate } from '#/trade/purchase/productDates';
import type { ReceiveOrderLine } from '#/trade/purchase/receipt';
import {
  ifSeen,
  RECEIVE_PRICE,
  type Receipt,
  saveReceiptLine,
  useReceipt,
  useReceiptOrder,
} from '#/trade/purchase/receiptDocument';
import { exemptCategories, type ReceiptLimits, receiptLimits } from '#/trade/purchase/receiptLimits';
import type { ReceivedGoods } from '#/trade/purchase/receiptLines';
import { priceFacts } from '#/trade/purchase/receiptPrices';
import { gradeOfLine, readReceivedGoods } from '#/trade/purchase/receivedGoods';

export interface Params {
  item: ReceiveOrderLine;
}

interface Loadings {
  line: ReceiveOrderLine;
  goods: ReceivedGoods;
  limits: ReceiptLimits;
}

/** A grade is counted in its own unit, as long as nothing was counted in another one. */
function graded(line: ReceiveOrderLine, goods: ReceivedGoods): ReceiveOrderLine {
  const grade = gradeOfLine(line, goods);
  if (!grade) return line;
  const { itemGradeNum, itemGradeRegularPrice, itemGradeSpec, itemGradeUnit, itemGradeRate } = grade;
  const isCounted = !!(line.itemUseQty || line.itemPresentUseQty);
  const own = { ...line, itemGradeNum, itemRegularPrice: itemGradeRegularPrice, itemSpec: itemGradeSpec };
  if (isCounted || !itemGradeUnit) return own;
  const itemUseRate = itemGradeRate || 1;
  return { ...own, itemUseUnit: itemGradeUnit, itemUseRate, itemUsePrice: line.itemPrice * itemUseRate };
}

async function load(receipt: Receipt, item: ReceiveOrderLine): Promise<Loadings> {
  const { order } = receipt.get();
  const { setting } = getSession();
  const [goods, exempt] = await Promise.all([readReceivedGoods(order, item), exemptCategories(order, setting)]);
  const line = { ...graded(item, goods), posImageDTOS: goods.posImageDTOS };
  return { line, goods, limits: receiptLimits(order, item, goods, exempt.has(goods.itemCategoryCode ?? ''), setting) };
}

/** Why the line can't be taken as it is. A price may be off by a cent, which rounding can bring about. */
function problemOf(line: ReceiveOrderLine, { quantity, price }: ReceiptLimits): string | undefined {
  if (line.itemQty > quantity) return $t({ defaultMessage: '不可超量收货' });
  if (line.itemPrice - 0.01 > price)
    return $t({ defaultMessage: '基本单价不可以超过{price}' }, { price: ifSeen(price) });
  if (!line.itemUseQty && !line.itemPresentUseQty) return $t({ defaultMessage: '数量不可以为0' });
  return quantityProblem(line.itemUseQty, quantityBounds('receipt', getSession().setting));
}

/** Goods that are older than those in stock are sold later than they should be. */
async function isFreshEnough({ itemProductDate }: ReceiveOrderLine, goods: ReceivedGoods): Promise<boolean> {
  const { itemProductingDate: stocked } = goods;
  if (!stocked || !itemProductDate || !dayjs(itemProductDate).isBefore(stocked, 'day')) return true;
  const [date, stockDate] = [itemProductDate, stocked].map((day) => dayjs(day).format('YYYY-MM-DD'));
  return confirm(
    $t(
      { defaultMessage: '当前收货生产日期{date}早于库存内生产日期{stockDate}是否确定?' },
      { date: date!, stockDate: stockDate! },
    ),
  );
}

/** What has arrived of one goods, at which price, and how old it is. */
function ReceiptLine({ navigation, line: opened, goods, limits }: ScreenProps<Params> & Loadings) {
  const receipt = useReceipt();
  const { branchNum = 0 } = useReceiptOrder(receipt);
  const setting = useSession((state) => state.setting);
  const mayPrice = useSession(({ user }) => authUser(user.privileges, RECEIVE_PRICE));
  const enableScale = useSession(({ preferences }) => preferences.enableScale);
  const isLotLine = isLotItem({ itemCostMode: opened.itemCostMode, branchNum });
  const { line, setLine, change, adjusted } = useLineEdit(opened, { kind: 'receipt', goods, isLotLine });
  const units = unitsOf(goods, { enableAssistUnit: setting.enableAssistUnit, enableItemUnit: true });
  const names = units.map(({ label }) => ({ label, value: label }));
  const { readFromScale } = useScale(line.itemQty, change.qty, { unit: goods.itemUnit });
  const validPeriod = goods.itemValidPeriod || 0;
  const shelf = () => ({ validPeriod, lotRule: setting.lotNumberAutoRule, now: new Date() });

  const confirmLine = async () => {
    const problem = problemOf(line, limits);
    if (problem) return Modal.error(problem);
    if (!(await isFreshEnough(line, goods))) return;
    saveReceiptLine(receipt, {
      ...adjusted(),
      preItemUseRate: undefined,
      confirmed: true,
      itemMoney: lineMoney(line),
      noDate: line.itemProductDate ? false : undefined,
    });
    navigation.goBack();
  };

  return (
    <LineEditor
      head={
        <GoodsView
          itemName={line.itemName}
          itemSpec={line.itemSpec ?? ''}
          posImageDTOS={goods.posImageDTOS}
          bordered={false}
          extra={priceFacts(line, goods)}
        />
      }
      fields={[
        ...lineFields(line, change, {
          quantityTitle: $t({ defaultMessage: '收货数量' }),
          unit: <DropDown value={line.itemUseUnit} data={names} onChange={([name]) => change.unit(name!, units)} />,
          hidden: !mayPrice,
        }),
        {
          title: $t({ defaultMessage: '赠品数量' }),
          value: line.itemPresentUseQty ?? 0,
          onChange: change.presentUseQty,
          extra: (
            <DropDown
              value={line.itemPresentUnit ?? line.itemUseUnit}
              data={names}
              onChange={([name]) => change.presentUnit(name!, units)}
            />
          ),
        },
      ]}
      onConfirm={() => void confirmLine()}
    >
      {enableScale && <Balance value={line.itemQty} onChange={readFromScale} />}
      <DatePickerItem
        title={$t({ defaultMessage: '生产日期' })}
        mode="date"
        required={line.itemNeedProductDate}
        value={line.itemProductDate}
        maxDate={new Date()}
        onChange={(date) => setLine(withProductDate(line, date, shelf()))}
      />
      <DatePickerItem
        title={$t({ defaultMessage: '到期日期' })}
        mode="date"
        value={expiryOf(line.itemProductDate, validPeriod)}
        onChange={(date) => setLine(withExpiry(line, date, shelf()))}
      />
      <InputItem
        title={$t({ defaultMessage: '批次' })}
        value={line.itemLotNumber ?? ''}
        maxLength={50}
        onChangeText={(itemLotNumber) => setLine({ ...line, itemLotNumber })}
      />
      <InputItem
        title={$t({ defaultMessage: '备注' })}
        value={line.itemMemo ?? ''}
        maxLength={100}
        onChangeText={(itemMemo) => setLine({ ...line, itemMemo })}
      />
    </LineEditor>
  );
}

function ReceiptLineScreen(props: ScreenProps<Params>) {
  const receipt = useReceipt();
  const { item } = props.route.params;
  const line = useLoad(() => load(receipt, item), [receipt, item]);
  return <Loaded from={line}>{(loaded) => <ReceiptLine {...props} {...loaded} />}</Loaded>;
}

export const StackScreen = defineScreen<Params>({
  name: 'vio/purchase-receive/detail',
  component: ReceiptLineScreen,
  options: { title: $t({ defaultMessage: '商品明细' }) },
});
