import { type FormGroup, picked } from '#/components/form/formRows';
import { Modal } from '#/components/overlay/Modal';
import { pickBranch, pickClient } from '#/components/picker/pickers';
import { pickFrom } from '#/components/picker/pickFrom';
import { useDocument } from '#/documents/openDocument';
import { findOpenBranches } from '#/services/branch/receivingBranches';
import { defineScreen } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';
import {
  clientReceipt,
  forBookings,
  fromClient,
  intoAccount,
  receiptAtBranch,
} from '#/trade/fund/advanceReceipt/clientReceipt';
import type { AdvancedBooking, ClientReceipt } from '#/trade/fund/advanceReceipt/preClientSettlementService';
import { clientReceiptSlice } from '#/trade/fund/moneyDrafts';
import { type MoneyState, picturesRow } from '#/trade/fund/moneyRecord';
import { PreSettlementEditor } from '#/trade/fund/PreSettlementEditor';
import { amountRows, useAccountRow } from '#/trade/fund/paymentRows';

async function pickBookings({ branchNum, clientFid, wholesaleBooks }: ClientReceipt) {
  if (branchNum && clientFid)
    return pickFrom<[orders: AdvancedBooking[], amount: number]>('vio/pre-client-settlements/wholesale-orders', {
      clientFids: [clientFid],
      branchNum,
      value: wholesaleBooks,
    });
  Modal.error($t({ defaultMessage: '请选择客户和门店' }));
  return undefined;
}

/** Edits an advance receipt from a wholesale client. */
function ClientReceiptEditor() {
  const document = useDocument(clientReceiptSlice);
  const accountRow = useAccountRow<ClientReceipt>(intoAccount);
  const rows = ({ record, images }: MoneyState<ClientReceipt>): FormGroup<ClientReceipt>[] => [
    {
      rows: [
        {
          type: 'choice',
          title: $t({ defaultMessage: '门店' }),
          required: true,
          // The branch of a saved receipt can't be changed.
          locked: !!record.preSettlementNo,
          text: record.branchName,
          open: () => picked(pickBranch({ fetch: findOpenBranches }), receiptAtBranch),
        },
        {
          type: 'choice',
          title: $t({ defaultMessage: '客户' }),
          required: true,
          text: record.preSettlementClientName,
          open: () => picked(pickClient({ branchNum: record.branchNum }), fromClient),
        },
        {
          type: 'choice',
          title: $t({ defaultMessage: '批发订单' }),
          text: $t({ defaultMessage: '{count}张' }, { count: record.wholesaleBooks?.length ?? 0 }),
          open: () => picked(pickBookings(record), forBookings),
        },
        ...amountRows(record, {
          date: $t({ defaultMessage: '预收日期' }),
          amount: $t({ defaultMessage: '预收金额' }),
        }),
      ],
    },
    {
      rows: [
        accountRow(record, record.accountBankName),
        { type: 'text', title: $t({ defaultMessage: '开户银行' }), field: 'preSettlementBank', locked: true },
        { type: 'text', title: $t({ defaultMessage: '银行账号' }), field: 'preSettlementBankAccount', locked: true },
        picturesRow($t({ defaultMessage: '附件' }), document, images),
      ],
    },
  ];
  return <PreSettlementEditor kind={clientReceipt} groups={rows} />;
}

export const StackScreen = defineScreen({
  name: 'vio/pre-client-settlements/order',
  component: ClientReceiptEditor,
  options: { title: $t({ defaultMessage: '客户预收' }) },
});
