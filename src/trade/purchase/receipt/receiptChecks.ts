import { Modal } from '#/components/overlay/Modal';
import { confirmGoods } from '#/documents/askAboutGoods';
import type { DocumentCheck } from '#/documents/savedKind';
import { hasFeature } from '#/services/session/features';
import { $t } from '#/services/text/intl';
import type { ReceiptState, ReceiveOrderLine } from '#/trade/purchase/receipt/receipt';
import { hasQuantity } from '#/trade/purchase/receipt/receiptLines';
import { checkOrderSupplier, checkReceiptPrices } from '#/trade/purchase/receipt/receiveService';

type ReceiptCheck = DocumentCheck<ReceiptState>;

export const hasConfirmedReceiptLine: ReceiptCheck = ({ order }) =>
  order.details.some(({ confirmed }) => confirmed) || $t({ defaultMessage: '请先确认商品' });

/** Refuses lines without a quantity, such as those of a photographed note, as they would be booked as 0. */
export const hasQuantities =
  (counts: (line: ReceiveOrderLine) => boolean = () => true): ReceiptCheck =>
  ({ order }) => {
    const empty = order.details.find((line) => counts(line) && !hasQuantity(line));
    if (!empty) return true;
    const problem = $t({ defaultMessage: '数量不可以为0' });
    return $t({ defaultMessage: '商品{itemName}：{problem}' }, { itemName: empty.itemName, problem });
  };

export const hasSalesman: ReceiptCheck = ({ order }) => !!order.operator || $t({ defaultMessage: '请选择业务员' });

/** Offers to remove goods that the supplier doesn't deliver. The next press audits the other lines. */
const isSupplied: ReceiptCheck = async ({ order }) => {
  const others = await checkOrderSupplier(order);
  if (!others.length) return true;
  const names = others.map(({ itemName, itemBarcode }) => `${itemName}|${itemBarcode?.replace(/\s/g, '') ?? ''}`);
  if (!(await confirmGoods($t({ defaultMessage: '以下商品不存在供货关系' }), names))) return false;
  const gone = new Set(others.map(({ itemNum }) => itemNum));
  return {
    doc: { order: { ...order, details: order.details.filter(({ itemNum }) => !gone.has(itemNum)) } },
    next: 'stop',
  };
};

/** Before an audit, asks about unusual prices. If there are none, checks whether the supplier delivers the goods. */
export const isReceiptUsual: ReceiptCheck = async (state, how) => {
  if (!how.audit) return true;
  const odd = await checkReceiptPrices(state.order);
  if (odd.length) {
    const names = odd.map(({ itemName }) => itemName);
    return confirmGoods($t({ defaultMessage: '收货价格异常，请确认是否继续' }), names);
  }
  return hasFeature('supplierRelationCheck') ? isSupplied(state, how) : true;
};

/** Stops an audit when required production dates are missing, and marks the lines. */
export const hasDates =
  (counts: (line: ReceiveOrderLine) => boolean = () => true): ReceiptCheck =>
  ({ order }, { audit }) => {
    if (!audit) return true;
    const lacksDate = (line: ReceiveOrderLine): boolean =>
      counts(line) && !!line.itemNeedProductDate && !line.itemProductDate;
    const count = order.details.filter(lacksDate).length;
    if (!count) return true;
    Modal.error($t({ defaultMessage: '明细商品中存在未输入生产日期的商品，共计：{count}个，无法审核' }, { count }));
    const details = order.details.map((line) => ({ ...line, noDate: lacksDate(line) }));
    return { doc: { order: { ...order, details } }, next: 'stop' };
  };
