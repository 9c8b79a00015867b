import type { Fact } from '#/documents/DocumentRow';
import { filterItemsByKeywords } from '#/services/documents/filterItems';
import { lineUseMoney } from '#/services/documents/lineMoney';
import { quantitiesByUnit, totalQuantity } from '#/services/documents/quantityText';
import { sum } from '#/services/numbers/round';
import { may } from '#/services/rights/may';
import { $t } from '#/services/text/intl';
import { inWords } from '#/services/text/storedWords';
import { applicationPrice, presentUseQty } from '#/trade/transfer/application/applicationDocument';
import type { InnerOrder, InnerOrderLine } from '#/trade/transfer/application/internalApply';

export const applicationFacts = (order: InnerOrder): (Fact | false)[] => [
  !!order.innerOrderFid && [$t({ defaultMessage: '申请单号' }), order.innerOrderFid],
  [$t({ defaultMessage: '申请类型' }), inWords(order.innerOrderType)],
  [$t({ defaultMessage: '申请门店' }), order.branchName],
  [$t({ defaultMessage: '调往门店' }), order.outBranchName],
  !!order.storehouseName && [$t({ defaultMessage: '申请仓库' }), order.storehouseName],
  !!order.innerOrderReasonName && [$t({ defaultMessage: '申请原因' }), order.innerOrderReasonName],
  !!order.innerOrderMemo && [$t({ defaultMessage: '申请备注' }), order.innerOrderMemo],
];

/** Totals of an application. Money is rounded on each line before it is added. */
export function applicationTotals(order: InnerOrder) {
  const { innerOrderDetails: lines } = order;
  const money = sum(
    lines.map((line) => lineUseMoney({ itemUsePrice: line.innerOrderDetailUsePrice, itemUseQty: presentUseQty(line) })),
  );
  return {
    money: may(applicationPrice(order)) ? money : '***',
    count: lines.length,
    amount: totalQuantity(
      quantitiesByUnit(lines, presentUseQty, ({ innerOrderDetailUseUnit }) => innerOrderDetailUseUnit),
      3,
    ),
  };
}

/** Finds lines by name, code or barcode, as in other documents. */
export function findApplied(lines: InnerOrderLine[], keywords: string): InnerOrderLine[] {
  const searched = lines.map((line) => ({
    line,
    itemName: line.innerOrderDetailName,
    itemCode: line.innerOrderDetailCode,
    itemBarcode: line.itemBarcode,
  }));
  return filterItemsByKeywords(searched, keywords).map(({ line }) => line);
}
