import type { Fact } from '#/documents/DocumentRow';
import { filterItemsByKeywords } from '#/services/documents/filterItems';
import { type StatisticFields, shownTotals } from '#/services/documents/statistics';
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

/** The fields of `presentLines` that totals read. */
export const PRESENT_FIELDS = {
  price: 'innerOrderDetailUsePrice',
  quantity: 'useQty',
  unit: 'innerOrderDetailUseUnit',
} satisfies StatisticFields;

/** Returns the lines with the quantity that counts now: the approved one, or else the requested one. */
export const presentLines = ({ innerOrderDetails }: Pick<InnerOrder, 'innerOrderDetails'>) =>
  innerOrderDetails.map((line) => ({ ...line, useQty: presentUseQty(line) }));

export const applicationTotals = (order: InnerOrder) =>
  shownTotals(presentLines(order), may(applicationPrice(order)), PRESENT_FIELDS);

/** Finds lines as in other documents. */
export function findApplied(lines: InnerOrderLine[], keywords: string): InnerOrderLine[] {
  const searched = lines.map((line) => ({
    line,
    itemName: line.innerOrderDetailName,
    itemCode: line.innerOrderDetailCode,
    itemPinyin: line.itemPinyin,
    itemBarcode: line.itemBarcode,
  }));
  return filterItemsByKeywords(searched, keywords).map(({ line }) => line);
}
