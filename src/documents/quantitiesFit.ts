import type { Check } from '#/documents/saveDocument';
import { type BoundedKind, quantityBounds, quantityProblem } from '#/services/documents/quantityBounds';
import type { OrderLine } from '#/services/goods/records';
import { getSession } from '#/services/session/session';
import { $t } from '#/services/text/intl';

/** Stops a document with a quantity that its kind can't hold, whichever way it got there. */
export const quantitiesFit =
  <Doc>(kind: BoundedKind, linesOf: (doc: Doc) => readonly OrderLine[]): Check<Doc> =>
  (doc) => {
    const bounds = quantityBounds(kind, getSession().setting);
    for (const { itemName, itemUseQty } of linesOf(doc)) {
      const problem = quantityProblem(itemUseQty, bounds, $t({ defaultMessage: '数量' }));
      if (problem) return $t({ defaultMessage: '商品{itemName}：{problem}' }, { itemName, problem });
    }
    return true;
  };
