import { HeaderClear } from '#/components/header/HeaderClear';
import { HeaderOperators } from '#/components/header/HeaderOperators';
import { useMay } from '#/services/rights/may';
import { $t } from '#/services/text/intl';
import { useFreight } from '#/trade/purchase/receipt/FreightPopUp';
import { openOcr } from '#/trade/purchase/receipt/openOcr';
import { purchaseReceiveSlice } from '#/trade/purchase/receipt/receipt';
import { RECEIPT_MAKE, usePurchaseReceipt, useReceiptOrder } from '#/trade/purchase/receipt/receiptDocument';

/** The actions of a new receipt. Users who may not make receipts can only clear it. */
export function FreeReceiptActions() {
  const receipt = usePurchaseReceipt();
  const { details } = useReceiptOrder(receipt);
  const mayMake = useMay(RECEIPT_MAKE);
  const { freight, sheet } = useFreight(receipt);
  const clear = () => receipt.dispatch(purchaseReceiveSlice.actions.clearOrderItems());

  if (!mayMake) return <HeaderClear amount={details.length} clear={clear} />;
  return (
    <>
      <HeaderOperators
        collapsed
        actions={[
          freight,
          { title: $t({ defaultMessage: '清空' }), onPress: clear },
          { title: $t({ defaultMessage: 'OCR识别' }), onPress: openOcr },
        ]}
      />
      {sheet}
    </>
  );
}
