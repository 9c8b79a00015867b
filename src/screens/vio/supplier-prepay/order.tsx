import { ScrollView } from 'react-native';
import { ActionFooter } from '#/components/button/ActionFooter';
import { useLoad } from '#/components/hooks/useLoad';
import { Form } from '#/components/input/Form';
import { NumberInputItem } from '#/components/input/NumberInputItem';
import { List } from '#/components/list/List';
import { confirm } from '#/components/overlay/ask';
import { Modal } from '#/components/overlay/Modal';
import { DatePickerItem } from '#/components/picker/DatePickerItem';
import { PickerItem } from '#/components/picker/PickerItem';
import { PickItem } from '#/components/picker/PickItem';
import { editImages, pickBranch, pickSupplier } from '#/components/picker/pickers';
import { useDocumentState } from '#/documents/documentStore';
import { InfoCard } from '#/documents/InfoCard';
import { showResult } from '#/documents/resultPage';
import { KeepChanges } from '#/documents/SavedDocument';
import { useDocumentSubmit } from '#/documents/useDocumentSubmit';
import { useMenuSteps } from '#/documents/useMenuSteps';
import { SupplierAccountRows } from '#/screens/vio/supplier-prepay/SupplierAccountRows';
import { openBranches } from '#/services/branch/receivingBranches';
import { messageOf } from '#/services/http/reply';
import { defineScreen } from '#/services/navigation/screenDefinition';
import { useSession } from '#/services/session/session';
import type { BranchFields } from '#/services/session/user';
import { $t } from '#/services/text/intl';
import { mayEditPrepay, type Prepayment, prepayKind, usePrepayment } from '#/trade/purchase/prepayment/prepayDocument';
import { withBranch, withPrepaidSupplier } from '#/trade/purchase/prepayment/supplierAccounts';
import type { SupplierPreSettlement } from '#/trade/purchase/prepayment/supplierPrepay';
import { bankFind, paymentTypeFind, prePayDelete } from '#/trade/purchase/prepayment/supplierPrepayService';

const LIST = {
  text: $t({ defaultMessage: '继续操作' }),
  route: 'vio/supplier-prepay/orders',
} as const;

const tell = (error: unknown) => Modal.error($t({ defaultMessage: '提示' }), messageOf(error));

interface RowsProps {
  prepayment: Prepayment;
  editable: boolean;
}

/** Who pays whom, how much, and from which account. */
function PaymentRows({ prepayment, editable }: RowsProps) {
  const { record, images } = useDocumentState(prepayment, (state) => state);
  const change = (changes: Partial<SupplierPreSettlement>) => {
    const state = prepayment.get();
    prepayment.set({ ...state, record: { ...state.record, ...changes } });
  };
  const { data: accounts = [] } = useLoad(bankFind, [], { onError: tell });
  const { data: types = [] } = useLoad(paymentTypeFind, [], { onError: tell });
  const chooseAccount = (wanted: number) => {
    const account = accounts.find(({ accountBankNum }) => accountBankNum === wanted);
    if (account) change({ accountBankNum: account.accountBankNum, accountBankName: account.accountBankName });
  };
  return (
    <List>
      <PickItem
        title={$t({ defaultMessage: '付款门店' })}
        disabled={!editable}
        extra={record.branchName}
        pick={() => pickBranch<BranchFields>({ fetch: async (keywords) => openBranches(keywords) })}
        onChange={(branch) => prepayment.set(withBranch(prepayment.get(), branch))}
      />
      <PickItem
        title={$t({ defaultMessage: '供应商' })}
        required={editable}
        disabled={!editable}
        extra={record.preSettlementSupplierName}
        pick={() => pickSupplier({ queryPool: true, branchNum: record.branchNum })}
        onChange={(supplier) => prepayment.set(withPrepaidSupplier(prepayment.get(), supplier))}
      />
      <DatePickerItem
        title={$t({ defaultMessage: '预付日期' })}
        mode="date"
        format="YYYY-MM-DD HH:mm:ss"
        disabled={!editable}
        value={record.preSettlementDate}
        onChange={(preSettlementDate) => change({ preSettlementDate })}
      />
      <NumberInputItem
        title={$t({ defaultMessage: '预付金额' })}
        required={editable}
        selectTextOnFocus
        editable={editable}
        enableNegtive={false}
        precision={2}
        value={record.preSettlementPaid}
        extra={$t({ defaultMessage: '元' })}
        onChangeText={(preSettlementPaid) => change({ preSettlementPaid })}
      />
      <PickerItem
        title={$t({ defaultMessage: '付款方式' })}
        required={editable}
        disabled={!editable}
        value={record.preSettlementPaymentType}
        extra={record.preSettlementPaymentType || undefined}
        data={types.map(({ paymentTypeName }) => ({ value: paymentTypeName, label: paymentTypeName }))}
        onChange={(preSettlementPaymentType) => change({ preSettlementPaymentType })}
      />
      <PickerItem
        title={$t({ defaultMessage: '现金银行' })}
        required={editable}
        disabled={!editable}
        value={record.accountBankNum}
        extra={record.accountBankName || undefined}
        data={accounts.map(({ accountBankNum, accountBankName }) => ({
          value: accountBankNum,
          label: accountBankName,
        }))}
        onChange={chooseAccount}
      />
      <PickItem
        title={$t({ defaultMessage: '附件' })}
        extra={String(images.filter(({ deleted }) => !deleted).length)}
        pick={() => editImages({ images, editable })}
        onChange={(changed) => editable && prepayment.set({ ...prepayment.get(), images: changed })}
      />
    </List>
  );
}

/** Money for a supplier, in advance. */
function PrepaymentEditor() {
  const prepayment = usePrepayment();
  const record = useDocumentState(prepayment, (state) => state.record);
  const editable = useSession(({ user }) => mayEditPrepay(record, user));
  const showDone = (title: string, clear?: () => void) =>
    showResult({ title, again: LIST, replaces: !!prepayment.key, clear });
  const submit = useDocumentSubmit(prepayKind, prepayment, ({ clear }) =>
    showDone($t({ defaultMessage: '操作成功' }), clear),
  );
  const entryOf = useMenuSteps(prepayment);
  const removal = entryOf(
    {
      text: $t({ defaultMessage: '删除' }),
      isOffered: () => editable && !!prepayment.key,
      checks: [() => confirm($t({ defaultMessage: '请确认是否删除？' }), { title: $t({ defaultMessage: '删除' }) })],
      act: ({ preSettlementNo }: SupplierPreSettlement) => prePayDelete({ preSettlementNo }),
      after: () => showDone($t({ defaultMessage: '删除成功' })),
    },
    record,
  );

  return (
    <KeepChanges document={prepayment}>
      <Form>
        <ScrollView keyboardShouldPersistTaps="handled">
          {!!record.preSettlementNo && (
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
          )}
          <PaymentRows prepayment={prepayment} editable={editable} />
          <SupplierAccountRows prepayment={prepayment} editable={editable} />
        </ScrollView>
        {editable && (
          <ActionFooter
            left={null}
            actions={[
              removal && { text: $t({ defaultMessage: '删除' }), type: 'error', onPress: removal.onPress },
              { text: $t({ defaultMessage: '保存' }), type: 'warning', onPress: () => void submit({ audit: false }) },
              { text: $t({ defaultMessage: '审核' }), type: 'primary', onPress: () => void submit({ audit: true }) },
            ]}
          />
        )}
      </Form>
    </KeepChanges>
  );
}

export const StackScreen = defineScreen({
  name: 'vio/supplier-prepay/order',
  component: PrepaymentEditor,
  options: { title: $t({ defaultMessage: '供应商预付' }) },
});
