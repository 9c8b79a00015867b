import type { FormGroup } from '#/components/form/formRows';
import { picked } from '#/components/form/formRows';
import { pickBranch } from '#/components/picker/pickers';
import { pickFrom } from '#/components/picker/pickFrom';
import { useDocument } from '#/documents/openDocument';
import { FRANCHISE, findOpenBranches } from '#/services/branch/receivingBranches';
import { defineScreen } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';
import type { AdvancedRequest, StoreReceipt } from '#/trade/fund/advanceReceipt/preSettlementService';
import { forRequests, paidBy, receivedBy, storeReceipt } from '#/trade/fund/advanceReceipt/storeReceipt';
import { storeReceiptSlice } from '#/trade/fund/moneyDrafts';
import { type MoneyState, picturesRow } from '#/trade/fund/moneyRecord';
import { PreSettlementEditor } from '#/trade/fund/PreSettlementEditor';
import { amountRows, useAccountRow, usePaymentTypeRow } from '#/trade/fund/paymentRows';

const pickRequests = ({ branchNum, centerBranchNum, requestOrders }: StoreReceipt) =>
  pickFrom<[orders: AdvancedRequest[], amount: number]>('vio/pre-settlement/request-orders', {
    branchNum,
    centerBranchNum,
    value: requestOrders,
  });

/** Edits an advance receipt from a franchise branch. */
function StoreReceiptEditor() {
  const document = useDocument(storeReceiptSlice);
  const accountRow = useAccountRow<StoreReceipt>(({ accountBankNum }) => ({ accountBankNum }));
  const paymentTypeRow = usePaymentTypeRow<StoreReceipt>();
  const rows = ({ record, images }: MoneyState<StoreReceipt>): FormGroup<StoreReceipt>[] => [
    {
      rows: [
        {
          type: 'choice',
          title: $t({ defaultMessage: '门店' }),
          required: true,
          text: record.branchName,
          open: () =>
            picked(
              pickBranch({
                fetch: async (words) =>
                  (await findOpenBranches(words)).filter(({ branchType }) => branchType === FRANCHISE),
              }),
              paidBy,
            ),
        },
        {
          type: 'choice',
          title: $t({ defaultMessage: '配送中心' }),
          required: true,
          text: record.centerBranchName,
          open: () =>
            picked(
              pickBranch({
                fetch: async (words) => (await findOpenBranches(words)).filter(({ branchRdc }) => branchRdc),
              }),
              receivedBy,
            ),
        },
        {
          type: 'choice',
          title: $t({ defaultMessage: '要货单' }),
          visible: !!record.branchNum,
          text: $t({ defaultMessage: '{count}张' }, { count: record.requestOrders?.length ?? 0 }),
          open: () => picked(pickRequests(record), forRequests),
        },
        ...amountRows(record, {
          date: $t({ defaultMessage: '预收日期' }),
          amount: $t({ defaultMessage: '预收金额' }),
        }),
        paymentTypeRow(record),
        accountRow(record),
        picturesRow($t({ defaultMessage: '附件' }), document, images),
      ],
    },
  ];
  return <PreSettlementEditor kind={storeReceipt} groups={rows} />;
}

export const StackScreen = defineScreen({
  name: 'vio/pre-settlement/order',
  component: StoreReceiptEditor,
  options: { title: $t({ defaultMessage: '门店预收' }) },
});
