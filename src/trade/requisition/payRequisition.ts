import { confirm } from '#/components/overlay/ask';
import { hasUnsavedChanges } from '#/documents/openDocument';
import { $t } from '#/services/text/intl';
import { openPaymentOf } from '#/trade/payment/openPayment';
import type { Requisition } from '#/trade/requisition/requisition';

/** Opens the payment order of a saved requisition. It was made for the stored lines: changes since then are asked about. */
export async function payRequisition(requisition: Requisition, reload: () => void): Promise<void> {
  const goesOn =
    !hasUnsavedChanges(requisition) ||
    (await confirm($t({ defaultMessage: '修改尚未保存，付款按已保存的要货单进行，修改将丢失。是否继续？' })));
  if (goesOn) await openPaymentOf(requisition.get().orderFid, reload);
}
