import { useLoad } from '#/components/hooks/useLoad';
import { tellFailure } from '#/components/overlay/tellFailure';
import { useDocumentState } from '#/documents/documentStore';
import { useDocument } from '#/documents/openDocument';
import { RecordEditor } from '#/documents/RecordEditor';
import { opens } from '#/documents/resultPage';
import { showTransfer } from '#/screens/vio/transfer-money/showTransfer';
import { transferRows } from '#/screens/vio/transfer-money/transferRows';
import { getAccounts } from '#/services/fund/accounts';
import { yuanOrZero } from '#/services/fund/money';
import { defineScreen } from '#/services/navigation/screenDefinition';
import type { AuthoritySpec } from '#/services/rights/authority';
import { may } from '#/services/rights/may';
import { $t } from '#/services/text/intl';
import { TRANSFER_AUDIT, TRANSFER_EDIT } from '#/trade/fund/cashTransfer/accountMoveService';
import {
  cashTransferOpening,
  fromFirstAccount,
  isTransferComplete,
  transferMoneyKind,
} from '#/trade/fund/cashTransfer/cashTransfer';
import { cashTransferSlice } from '#/trade/fund/moneyDrafts';

export type { DocumentParams as Params } from '#/services/navigation/routes';

/** Edits a cash transfer from a branch to the head office. */
function TransferEditor() {
  const document = useDocument(cashTransferSlice);
  const record = useDocumentState(document, (state) => state.record);
  const { branchNum } = record;
  const { data: accounts = [] } = useLoad(
    async () => {
      const found = await getAccounts({ branchNum });
      const held = document.get();
      document.set({ ...held, record: fromFirstAccount(held.record, found) });
      return found;
    },
    [document, branchNum],
    { onError: tellFailure },
  );
  const sender = accounts.find(({ accountBankNum }) => accountBankNum === record.outAccountBankNum);
  const balance = sender ? yuanOrZero(sender.accountBankBalance) : '¥--';
  const button = (right: AuthoritySpec) => may(right) && (isTransferComplete(record) || 'off');
  return (
    <RecordEditor
      document={document}
      kind={transferMoneyKind}
      editable
      groups={(state) => transferRows(state, { document, accounts, balance, isEditable: true })}
      buttons={{ save: button(TRANSFER_EDIT), audit: button(TRANSFER_AUDIT) }}
      open={opens((number) => cashTransferOpening(Number(number)), showTransfer)}
      again={{ route: 'vio/transfer-money/list' }}
    />
  );
}

export const StackScreen = defineScreen({
  name: 'vio/transfer-money/edit',
  component: TransferEditor,
  options: { title: $t({ defaultMessage: '现金转账' }) },
});
