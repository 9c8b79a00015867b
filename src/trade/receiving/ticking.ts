import { confirm } from '#/components/overlay/ask';
import { Toast } from '#/components/overlay/Toast';
import type { Countable } from '#/documents/takenUpAgain';
import { quantityIn } from '#/services/documents/quantityText';
import type { OrderLine } from '#/services/goods/records';
import { $t } from '#/services/text/intl';

/** Says that the first scan has replaced the quantity of a ticked line. */
export function tellCountedAnew({ isCounted, itemUseQty, itemUseUnit }: Countable, wasTicked: boolean | undefined) {
  if (!wasTicked || isCounted !== false || !itemUseQty) return;
  const quantity = quantityIn(itemUseQty, itemUseUnit);
  Toast.info($t({ defaultMessage: '勾选的{quantity}不再计入，已重新清点' }, { quantity }));
}

/** How many lines have got their quantities from a tick. */
export const countedByTicks = (lines: readonly OrderLine[], ticked: readonly OrderLine[]): number =>
  ticked.filter(({ itemQty, itemPresentQty }, i) => {
    const before = lines[i]!;
    return itemQty !== before.itemQty || itemPresentQty !== before.itemPresentQty;
  }).length;

/** Asks before all lines are ticked. `uncounted` lines get the quantity of the document. */
export const askToTickAll = (uncounted: number): Promise<boolean> =>
  confirm(
    uncounted
      ? $t({ defaultMessage: '确认全选收货吗?未清点的{count}个商品将按单据数量收货。' }, { count: uncounted })
      : $t({ defaultMessage: '确认全选收货吗?' }),
    { title: $t({ defaultMessage: '全选' }), type: 'clear' },
  );
