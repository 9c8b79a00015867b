import { pickBranch, pickSupplier } from '#/components/picker/pickers';
import { SupplierAccountRows } from '#/screens/vio/supplier-prepay/SupplierAccountRows';
import { openBranches } from '#/services/branch/receivingBranches';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import type { BranchFields } from '#/services/session/user';
import { $t } from '#/services/text/intl';
import { picturesRow } from '#/trade/fund/moneyRecord';
import { PreSettlementEditor } from '#/trade/fund/PreSettlementEditor';
import { amountRows, useAccountRow, usePaymentTypeRow } from '#/trade/fund/paymentRows';
import { prepayment, usePrepayment } from '#/trade/purchase/prepayment/prepayDocument';
import { withBranch, withPrepaidSupplier } from '#/trade/purchase/prepayment/supplierAccounts';
import type { PrepayState, SupplierPreSettlement } from '#/trade/purchase/prepayment/supplierPrepay';

/** Edits an advance payment to a supplier. */
function PrepaymentEditor({ navigation }: ScreenProps) {
  const document = usePrepayment();
  const accountRow = useAccountRow<SupplierPreSettlement>(({ accountBankNum, accountBankName }) => ({
    accountBankNum,
    accountBankName,
  }));
  const paymentTypeRow = usePaymentTypeRow<SupplierPreSettlement>();
  /** A choice on another screen also changes further data besides the record. */
  const choose =
    <Picked,>(ask: () => Promise<Picked | undefined>, follow: (state: PrepayState, picked: Picked) => PrepayState) =>
    async () => {
      const picked = await ask();
      if (picked) document.set(follow(document.get(), picked));
      return undefined;
    };
  return (
    <PreSettlementEditor
      kind={prepayment}
      groups={({ record, images }) => [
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
              required: true,
              text: record.preSettlementSupplierName,
              open: choose(() => pickSupplier({ queryPool: true, branchNum: record.branchNum }), withPrepaidSupplier),
            },
            ...amountRows(record, {
              date: $t({ defaultMessage: '预付日期' }),
              amount: $t({ defaultMessage: '预付金额' }),
            }),
            paymentTypeRow(record),
            accountRow(record, record.accountBankName),
            picturesRow($t({ defaultMessage: '附件' }), document, images),
          ],
        },
      ]}
    >
      {(editable) => <SupplierAccountRows navigation={navigation} prepayment={document} editable={editable} />}
    </PreSettlementEditor>
  );
}

export const StackScreen = defineScreen({
  name: 'vio/supplier-prepay/order',
  component: PrepaymentEditor,
  options: { title: $t({ defaultMessage: '供应商预付' }) },
});
