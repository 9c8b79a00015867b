import { confirm } from '#/components/overlay/ask';
import { confirmKnowing } from '#/documents/auditQuestion';
import { showDone, type showResult } from '#/documents/resultPage';
import type { Step } from '#/documents/steps';
import { $t } from '#/services/text/intl';
import type { Promotion, PromotionLine } from '#/trade/till/promotion/promotion';
import type { PromotionKind } from '#/trade/till/promotion/promotionKind';

type Result = Parameters<typeof showResult>[0];

/** Shows the result of a step. The page replaces the screen and returns to the list. */
export const showPromotionDone = <Order extends Promotion>(
  { folder }: PromotionKind<Order>,
  more: Pick<Result, 'document' | 'message' | 'clear'> = {},
): void => showDone(`retail/${folder}/orders`, more);

/** Returns the steps for a saved promotion, depending on its state and the user's rights. */
export function promotionSteps<Order extends Promotion>(kind: PromotionKind<Order>) {
  const { calls, may, isOurs, checkOurs } = kind;
  const asks = (question: string) => () => confirm(question, { ok: $t({ defaultMessage: '确认' }) });
  const after = ({ no }: Order) =>
    showPromotionDone(kind, { message: $t({ defaultMessage: '单据号:{id}' }, { id: no }) });

  const audit: Step<Order> = {
    text: $t({ defaultMessage: '审核' }),
    isOffered: ({ state }) => state === 'CREATED' && may('审核'),
    checks: [
      (order) => checkOurs(order),
      (order) => kind.auditProblem?.(order),
      (order) =>
        confirmKnowing($t({ defaultMessage: '是否确认审核' }), kind.effectOf(order), {
          ok: $t({ defaultMessage: '确认' }),
        }),
      kind.isAsShown,
    ],
    act: ({ no }) => kind.audit(no),
    after,
  };
  const cancel: Step<Order> = {
    text: $t({ defaultMessage: '作废' }),
    isOffered: ({ state }) => state === 'AUDITED' && may('作废'),
    checks: [(order) => checkOurs(order), asks($t({ defaultMessage: '是否确认作废' }))],
    act: ({ no }) => calls.cancel(no),
    after,
  };
  const remove: Step<Order> = {
    text: $t({ defaultMessage: '删除' }),
    isOffered: ({ state }) => state === 'CREATED' && may('删除'),
    checks: [(order) => checkOurs(order), asks($t({ defaultMessage: '是否确认删除' }))],
    act: ({ no }) => calls.remove(no),
    after,
  };
  const stopLine = (line: PromotionLine): Step<Order> => ({
    text: $t({ defaultMessage: '中止' }),
    isOffered: (order) =>
      order.state === 'AUDITED' && !line.cancel && !!kind.stopsLines?.(order) && may('作废') && isOurs(order),
    checks: [
      () =>
        confirm($t({ defaultMessage: '是否确认中止商品{itemName}的促销' }, { itemName: line.posVariant.itemName }), {
          ok: $t({ defaultMessage: '确认' }),
        }),
    ],
    act: ({ no }) => calls.stopLine({ no, goods: line.posVariant }),
    after,
  });
  return { audit, cancel, remove, stopLine };
}
