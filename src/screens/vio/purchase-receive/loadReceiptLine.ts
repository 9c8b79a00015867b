import dayjs from 'dayjs';
import { confirm } from '#/components/overlay/ask';
import { surplusOf } from '#/services/goods/units';
import { difference, product } from '#/services/numbers/round';
import { getSession } from '#/services/session/session';
import { $t } from '#/services/text/intl';
import type { ReceiveOrderLine } from '#/trade/purchase/receipt/receipt';
import { ifSeen, type Receipt } from '#/trade/purchase/receipt/receiptDocument';
import { exemptCategories, type ReceiptLimits, receiptLimits } from '#/trade/purchase/receipt/receiptLimits';
import { hasQuantity, type ReceivedGoods } from '#/trade/purchase/receipt/receiptLines';
import { readReceivedGoods, receivedGrade } from '#/trade/purchase/receipt/receivedGoods';

export interface LoadedLine {
  line: ReceiveOrderLine;
  goods: ReceivedGoods;
  limits: ReceiptLimits;
}

/** Counts a grade in its own unit, unless it was already counted in another. */
function graded(line: ReceiveOrderLine, goods: ReceivedGoods): ReceiveOrderLine {
  const grade = receivedGrade(line, goods);
  if (!grade) return line;
  const { itemGradeNum, itemGradeRegularPrice, itemGradeSpec, itemGradeUnit, itemGradeRate } = grade;
  const isCounted = !!(line.itemUseQty || line.itemPresentUseQty);
  const own = { ...line, itemGradeNum, itemRegularPrice: itemGradeRegularPrice, itemSpec: itemGradeSpec };
  if (isCounted || !itemGradeUnit) return own;
  const itemUseRate = itemGradeRate || 1;
  return { ...own, itemUseUnit: itemGradeUnit, itemUseRate, itemUsePrice: product(line.itemPrice || 0, itemUseRate) };
}

export async function loadReceiptLine(receipt: Receipt, item: ReceiveOrderLine): Promise<LoadedLine> {
  const { order } = receipt.get();
  const { setting } = getSession();
  const [goods, exempt] = await Promise.all([readReceivedGoods(order, item), exemptCategories(order, setting)]);
  const line = { ...graded(item, goods), posImageDTOS: goods.posImageDTOS };
  return { line, goods, limits: receiptLimits(order, item, goods, exempt.has(goods.itemCategoryCode ?? ''), setting) };
}

/** Returns why the line can't be stored. A price may differ by a cent, because of rounding. */
export function problemOf(line: ReceiveOrderLine, { quantity, price }: ReceiptLimits): string | undefined {
  if (surplusOf(line, quantity) > 0) return $t({ defaultMessage: '不可超量收货' });
  if (difference(line.itemPrice || 0, 0.01) > price)
    return $t({ defaultMessage: '基本单价不可以超过{price}' }, { price: ifSeen(price) });
  return hasQuantity(line) ? undefined : $t({ defaultMessage: '数量不可以为0' });
}

/** Asks before goods are received that are older than those in stock, as they would be sold too late. */
export async function isFreshEnough({ itemProductDate }: ReceiveOrderLine, goods: ReceivedGoods): Promise<boolean> {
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
