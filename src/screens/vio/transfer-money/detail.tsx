import { FormPage } from '#/components/form/FormPage';
import { useDocumentState } from '#/documents/documentStore';
import { useDocument } from '#/documents/openDocument';
import { transferRows } from '#/screens/vio/transfer-money/transferRows';
import { defineScreen } from '#/services/navigation/screenDefinition';
import { yuanText } from '#/services/numbers/moneyText';
import { $t } from '#/services/text/intl';
import { cashTransferSlice } from '#/trade/fund/moneyDrafts';

export type { DocumentParams as Params } from '#/services/navigation/routes';

/** Shows a cash transfer that this user can't change. */
function TransferDetail() {
  const document = useDocument(cashTransferSlice);
  const state = useDocumentState(document, (held) => held);
  const { outAccountBankBalance } = state.record;
  const balance = outAccountBankBalance ? yuanText(outAccountBankBalance) : '¥--';
  return (
    <FormPage
      readOnly
      draft={state.record}
      onChange={() => {}}
      groups={transferRows(state, { document, accounts: [], balance, isEditable: false })}
    />
  );
}

export const StackScreen = defineScreen({
  name: 'vio/transfer-money/detail',
  component: TransferDetail,
  options: { title: $t({ defaultMessage: '现金转账' }) },
});
