import { useRequest } from '#/components/hooks/useRequest';
import { confirm } from '#/components/overlay/ask';
import { $t } from '#/services/text/intl';
import { checkPayer, paySavedDocument } from '#/trade/payment/openPayment';
import { checkUnSettlement } from '#/trade/requisition/requestOrderService';
import type { Requisition } from '#/trade/requisition/requisition';
import { reloadRequisition } from '#/trade/requisition/savedRequisition';

/** Opens the payment order of a saved requisition. If the shop has unpaid fee documents, it asks first. */
export function usePayOrder(requisition: Requisition): () => void {
  const { run: reload } = useRequest(reloadRequisition, { toast: false });
  const { run: countUnsettled } = useRequest(checkUnSettlement, {
    onSuccess: async (count) => {
      const goesOn =
        !count ||
        (await confirm(
          $t({ defaultMessage: '存在[{count}]张未结算的门店费用单，请到APP往来账款中查看。是否继续？' }, { count }),
          { title: $t({ defaultMessage: '付款确认' }) },
        ));
      if (goesOn) void paySavedDocument(requisition, requisition.get().orderFid, () => void reload(requisition));
    },
  });
  return () => {
    if (checkPayer('savedRequisition')) void countUnsettled(requisition.get().branchNum);
  };
}
