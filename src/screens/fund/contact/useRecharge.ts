import { useRef } from 'react';
import { useRequest } from '#/components/hooks/useRequest';
import { draftOf } from '#/documents/documentStore';
import type { Saved } from '#/documents/savedKind';
import { useDocumentSubmit } from '#/documents/useDocumentSubmit';
import type { FundReceiptOrder } from '#/services/fund/fundPaymentService';
import type { ScreenNavigation } from '#/services/navigation/screenDefinition';
import type { ContactSummary, RechargeRequest } from '#/trade/fund/contact/contactService';
import { readRecharge, rechargeKind, scannedCode, transferCode } from '#/trade/fund/contact/recharge';
import { type RechargeState, rechargeSlice } from '#/trade/fund/requestDrafts';

/**
 * Makes the payment order of a recharge and the code that pays it, and shows the code. An equal recharge uses the order
 * again while it is unpaid. A bank transfer shows the balance of the account, so an unknown one is read first.
 */
export function useRecharge(navigation: ScreenNavigation, readBalance: () => Promise<ContactSummary>) {
  const recharge = draftOf(rechargeSlice);
  /** The last code for another phone. */
  const scanned = useRef<{ id: string; code: string }>(undefined);

  const codeOf = async (order: FundReceiptOrder) => {
    const { recharge_pay_type: rechargeType } = recharge.get().record;
    if (rechargeType === 'RECHARGE_TRANSFER')
      return { order, rechargeType, rechargeCode: await transferCode(order, readBalance) };
    const last = scanned.current?.id === order.id ? scanned.current.code : undefined;
    const code = await scannedCode(order, last);
    if (!code) return undefined;
    scanned.current = { id: order.id, code };
    return { order, rechargeType, codeCardUrl: code };
  };
  const { run: goOn } = useRequest(
    async ({ number, reply, clear }: Saved<RechargeState, FundReceiptOrder | undefined>) => {
      const order = reply ?? (await readRecharge(number));
      if (order) return codeOf(order);
      clear();
      return 'over';
    },
    {
      onSuccess(shown) {
        if (shown === 'over') void submit({ audit: false });
        else if (shown) navigation.navigate('fund/contact/recharge-transfer', shown);
      },
    },
  );
  const submit = useDocumentSubmit(rechargeKind, recharge, (saved) => void goOn(saved));

  return (record: RechargeRequest) => {
    const isSame = JSON.stringify(record) === JSON.stringify(recharge.get().record);
    // The order of another amount stays unpaid and expires.
    if (!isSame) recharge.set({ record });
    void submit({ audit: false });
  };
}
