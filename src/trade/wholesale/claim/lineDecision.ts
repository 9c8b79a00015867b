import { getItemPresentInfo } from '#/services/goods/presentInfo';
import type { OrderLine } from '#/services/goods/records';
import { basePrice, exactUseQty } from '#/services/goods/units';
import { product, round } from '#/services/numbers/round';
import { $t } from '#/services/text/intl';
import type { AnsweredLine } from '#/trade/wholesale/claim/whsInnerOrderService';

/** The decision about a line, with the field names that line editors use. */
interface Decision extends OrderLine {
  storehouseNum?: number;
}

/** Returns the line with all that was requested as approved, unless somebody has already decided. */
export const asRequested = (line: AnsweredLine): AnsweredLine =>
  line.innerOrderDetailAuditUseQty === undefined
    ? {
        ...line,
        innerOrderDetailAuditUseQty: line.innerOrderDetailUseQty,
        innerOrderDetailAuditQty: line.innerOrderDetailQty,
        innerOrderDetailPresentAuditUseQty: line.innerOrderDetailPresentUseQty,
        innerOrderDetailPresentAuditQty: line.innerOrderDetailPresentQty,
      }
    : line;

const auditedRate = (line: AnsweredLine): number =>
  line.innerOrderDetailAuditUseRate || line.innerOrderDetailUseRate || 1;

export const decisionOn = (line: AnsweredLine): Decision => ({
  itemNum: line.itemNum,
  itemCode: line.innerOrderDetailCode,
  itemName: line.innerOrderDetailName,
  itemUnit: line.innerOrderDetailUnit,
  itemAssistUnit: line.innerOrderDetailAssistUnit,
  itemUseUnit: line.innerOrderDetailUseUnit,
  itemUseRate: auditedRate(line),
  itemUseQty: line.innerOrderDetailAuditUseQty ?? 0,
  itemQty: line.innerOrderDetailAuditQty ?? 0,
  itemUsePrice: line.innerOrderDetailUsePrice,
  itemPrice: basePrice(line.innerOrderDetailUsePrice, auditedRate(line))!,
  itemPresentUnit: line.innerOrderDetailPresentUnit,
  itemPresentUseQty: line.innerOrderDetailPresentAuditUseQty ?? 0,
  itemPresentQty: line.innerOrderDetailPresentAuditQty ?? 0,
  itemLotNumber: line.innerOrderDetailLotNumber,
  itemProductDate: line.innerOrderDetailProductingDate,
  storehouseNum: line.storehouseNum,
});

/** Returns the approved gifts in base units. Their unit is that of the application, not that of the edited line. */
function approvedGifts(line: AnsweredLine, { itemPresentUseQty = 0 }: Decision): number | undefined {
  if (itemPresentUseQty === line.innerOrderDetailPresentAuditUseQty) return line.innerOrderDetailPresentAuditQty;
  const { itemPresentUseRate } = getItemPresentInfo({
    itemUseUnit: line.innerOrderDetailUseUnit,
    itemUseRate: line.innerOrderDetailUseRate,
    itemPresentUnit: line.innerOrderDetailPresentUnit,
    itemPresentUseQty: line.innerOrderDetailPresentUseQty,
    itemPresentQty: line.innerOrderDetailPresentQty,
  });
  return round(product(itemPresentUseQty, itemPresentUseRate), 4);
}

/** Returns the line with a decision. The fields of the application don't change. */
export const decided = (line: AnsweredLine, decision: Decision): AnsweredLine => ({
  ...line,
  innerOrderDetailAuditUseQty: decision.itemUseQty,
  innerOrderDetailAuditQty: decision.itemQty,
  innerOrderDetailAuditUseRate: decision.itemUseRate,
  innerOrderDetailUsePrice: decision.itemUsePrice,
  innerOrderDetailPresentAuditUseQty: decision.itemPresentUseQty,
  innerOrderDetailPresentAuditQty: approvedGifts(line, decision),
  innerOrderDetailLotNumber: decision.itemLotNumber,
  innerOrderDetailProductingDate: decision.itemProductDate,
  storehouseNum: decision.storehouseNum,
});

/**
 * Returns why a decision is refused. More than was requested, in the application's unit, can't be approved. 0 is a valid
 * answer.
 */
export function decisionProblem(line: AnsweredLine, decision: Decision): string | undefined {
  const applied = exactUseQty({
    itemUseQty: line.innerOrderDetailUseQty,
    itemQty: line.innerOrderDetailQty,
    itemUseRate: line.innerOrderDetailUseRate,
  });
  if (exactUseQty(decision) > applied) return $t({ defaultMessage: '批复数量不能大于申请数量' });
  if ((decision.itemPresentUseQty ?? 0) > (line.innerOrderDetailPresentUseQty ?? 0))
    return $t({ defaultMessage: '赠品批复数量不能大于赠品申请数量' });
  return undefined;
}
