import type { FormGroup } from '#/components/form/formRows';
import { useLoad } from '#/components/hooks/useLoad';
import { Modal } from '#/components/overlay/Modal';
import { editImages, pickBranch, pickSupplier } from '#/components/picker/pickers';
import { useDocumentState } from '#/documents/documentStore';
import { InfoCard } from '#/documents/InfoCard';
import { RecordEditor } from '#/documents/RecordEditor';
import { opens } from '#/documents/resultPage';
import { SupplierAccountRows } from '#/screens/vio/supplier-prepay/SupplierAccountRows';
import { openBranches } from '#/services/branch/receivingBranches';
import { bankFind, paymentTypeFind } from '#/services/fund/accounts';
import { pick } from '#/services/http/pick';
import { messageOf } from '#/services/http/reply';
import { navigate } from '#/services/navigation/rootNavigation';
import { defineScreen } from '#/services/navigation/screenDefinition';
import { useSession } from '#/services/session/session';
import type { BranchFields } from '#/services/session/user';
import { $t } from '#/services/text/intl';
import {
  mayEditPrepay,
  type Prepayment,
  prepayKind,
  prepayOpening,
  usePrepayment,
} from '#/trade/purchase/prepayment/prepayDocument';
import { withBranch, withPrepaidSupplier } from '#/trade/purchase/prepayment/supplierAccounts';
import type { PrepayState, SupplierPreSettlement } from '#/trade/purchase/prepayment/supplierPrepay';
import { prePayDelete } from '#/trade/purchase/prepayment/supplierPrepayService';

const tell = (error: unknown) => Modal.error($t({ defaultMessage: '提示' }), messageOf(error));

/** Who pays whom, how much, and from which account. */
function usePaymentRows(prepayment: Prepayment, editable: boolean) {
  const { data: accounts = [] } = useLoad(bankFind, [], { onError: tell });
  const { data: types = [] } = useLoad(paymentTypeFind, [], { onError: tell });
  /** What is chosen on another screen also changes what lies beside the record. */
  const choose =
    <Picked,>(ask: () => Promise<Picked | undefined>, follow: (state: PrepayState, picked: Picked) => PrepayState) =>
    async () => {
      const picked = await ask();
      if (picked) prepayment.set(follow(prepayment.get(), picked));
      return undefined;
    };
  return ({ record, images }: PrepayState): FormGroup<SupplierPreSettlement>[] => [
    {
      rows: [
        {
          type: 'choice',
          title: $t({ defaultMessage: '付款门店' }),
          text: record.branchName,
          open: choose(() => pickBranch<BranchFields>({ fetch: async (words) => openBranches(words) }), withBranch),
        },
        {
          type: 'choice',
          title: $t({ defaultMessage: '供应商' }),
          required: editable,
          text: record.preSettlementSupplierName,
          open: choose(() => pickSupplier({ queryPool: true, branchNum: record.branchNum }), withPrepaidSupplier),
        },
        {
          type: 'date',
          title: $t({ defaultMessage: '预付日期' }),
          field: 'preSettlementDate',
          format: 'YYYY-MM-DD HH:mm:ss',
        },
        {
          type: 'number',
          title: $t({ defaultMessage: '预付金额' }),
          required: editable,
          field: 'preSettlementPaid',
          precision: 2,
        },
        {
          type: 'options',
          title: $t({ defaultMessage: '付款方式' }),
          required: editable,
          field: 'preSettlementPaymentType',
          options: types.map(({ paymentTypeName }) => ({ value: paymentTypeName, label: paymentTypeName })),
          placeholder: record.preSettlementPaymentType || undefined,
        },
        {
          type: 'options',
          title: $t({ defaultMessage: '现金银行' }),
          required: editable,
          field: 'accountBankNum',
          options: accounts.map(({ accountBankNum, accountBankName }) => ({
            value: accountBankNum,
            label: accountBankName,
          })),
          placeholder: record.accountBankName || undefined,
          follow(_, chosen) {
            const account = accounts.find(({ accountBankNum }) => accountBankNum === chosen);
            return account ? pick(account, ['accountBankNum', 'accountBankName']) : {};
          },
        },
        {
          type: 'link',
          title: $t({ defaultMessage: '附件' }),
          readable: true,
          text: String(images.filter(({ deleted }) => !deleted).length),
          open: (isEditable) =>
            choose(
              () => editImages({ images, editable: isEditable }),
              (state, changed) => (isEditable ? { ...state, images: changed } : state),
            )(),
        },
      ],
    },
  ];
}

/** Money for a supplier, in advance. */
function PrepaymentEditor() {
  const prepayment = usePrepayment();
  const record = useDocumentState(prepayment, (state) => state.record);
  const editable = useSession(({ user }) => mayEditPrepay(record, user));
  const rows = usePaymentRows(prepayment, editable);
  return (
    <RecordEditor
      document={prepayment}
      kind={prepayKind}
      editable={editable}
      groups={rows}
      buttons={{
        save: true,
        audit: true,
        remove: ({ preSettlementNo }) => prePayDelete({ preSettlementNo }),
      }}
      open={opens(
        (preSettlementNo) => prepayOpening({ preSettlementNo }),
        (doc) => navigate('vio/supplier-prepay/order', { doc }),
      )}
      again={{ text: $t({ defaultMessage: '继续操作' }), route: 'vio/supplier-prepay/orders' }}
      head={
        !!record.preSettlementNo && (
          <InfoCard
            facts={[
              [$t({ defaultMessage: '单据号' }), record.preSettlementNo],
              [
                $t({ defaultMessage: '制单人' }),
                `${record.preSettlementCreator} ${record.preSettlementCreatorTime ?? ''}`,
              ],
              !!record.preSettlementAuditor && [
                $t({ defaultMessage: '审核人' }),
                `${record.preSettlementAuditor} ${record.preSettlementAuditTime ?? ''}`,
              ],
            ]}
          />
        )
      }
    >
      <SupplierAccountRows prepayment={prepayment} editable={editable} />
    </RecordEditor>
  );
}

export const StackScreen = defineScreen({
  name: 'vio/supplier-prepay/order',
  component: PrepaymentEditor,
  options: { title: $t({ defaultMessage: '供应商预付' }) },
});
