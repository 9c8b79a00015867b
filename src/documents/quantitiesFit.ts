import type { DocumentCheck } from '#/documents/savedKind';
import { type BoundedKind, quantityBounds, quantityProblem } from '#/services/documents/quantityBounds';
import type { OrderLine } from '#/services/goods/records';
import { getSession } from '#/services/session/session';
import { $t } from '#/services/text/intl';

/**
 * Stops a new document with a quantity that its kind can't hold, whichever way it got there. Saved ones may hold lines
 * below 0, as red orders do; their editors watch over what is changed.
 */
export const quantitiesFit =
  <Doc extends { order: { orderFid: string } }>(
    kind: BoundedKind,
    linesOf: (doc: Doc) => readonly OrderLine[],
  ): DocumentCheck<Doc> =>
  (doc) => {
    if (doc.order.orderFid) return true;
    const bounds = quantityBounds(kind, getSession().setting);
    for (const { itemName, itemUseQty } of linesOf(doc)) {
      const problem = quantityProblem(itemUseQty, bounds, $t({ defaultMessage: '数量' }));
      if (problem) return $t({ defaultMessage: '商品{itemName}：{problem}' }, { itemName, problem });
    }
    return true;
  };
