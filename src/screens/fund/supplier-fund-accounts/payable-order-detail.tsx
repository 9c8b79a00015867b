import dayjs from 'dayjs';
import { useState } from 'react';
import { ActionFooter } from '#/components/button/ActionFooter';
import type { FormGroup } from '#/components/form/formRows';
import { shownRow } from '#/components/form/shownRow';
import { Money } from '#/components/money/Money';
import { tellFailure } from '#/components/overlay/tellFailure';
import { Text } from '#/components/text/Text';
import { createRecord, type DocumentStore, useDocumentState } from '#/documents/documentStore';
import { RecordEditor } from '#/documents/RecordEditor';
import { showDone } from '#/documents/resultPage';
import { OpenedDocument } from '#/documents/SavedDocument';
import type { Saved } from '#/documents/savedKind';
import { PayableLines } from '#/screens/fund/supplier-fund-accounts/PayableLines';
import { twoDecimals } from '#/services/fund/money';
import { replace } from '#/services/navigation/rootNavigation';
import { defineScreen, type ScreenNavigation, type ScreenProps } from '#/services/navigation/screenDefinition';
import { fundRight, may, useMay } from '#/services/rights/may';
import { $t } from '#/services/text/intl';
import { supplierRights } from '#/trade/fund/supplier/ledger';
import {
  isMade,
  type PayableState,
  payableKind,
  payableOpening,
  savedPayableKind,
} from '#/trade/fund/supplier/payable';
import { payPayable } from '#/trade/fund/supplier/payment';
import type {
  FundSupplier,
  OtherToPayableRequest,
  SupplierPayableOrder,
} from '#/trade/fund/supplier/supplierFundService';
import { businessTypeName, useBusinessTypes } from '#/trade/payment/useBusinessTypes';

/** The number of a saved payable, or the business documents for a new one. */
export type Params = { supplier: FundSupplier } & (
  | { id: string; payableOrder?: undefined }
  | { payableOrder: SupplierPayableOrder; otherToPayableParams: OtherToPayableRequest }
);

const LEDGER = 'fund/supplier-fund-accounts/list';

/** Shows an audited payable, and offers its payment. */
function showAudited(payable: string, supplier: FundSupplier): void {
  const back = {
    text: $t({ defaultMessage: '返回列表' }),
    onPress: (navigation: ScreenNavigation) => navigation.navigate(LEDGER, { supplier }),
  };
  const mayPay = may(fundRight(supplierRights.editPayments));
  const pay = { text: $t({ defaultMessage: '生成付款单' }), onPress: () => void payPayable(payable, supplier) };
  replace('common/result', {
    type: 'success',
    title: $t({ defaultMessage: '操作成功' }),
    actions: [back, ...(mayPay ? [pay] : [])],
  });
}

function showSaved({ number, how }: Saved<PayableState, unknown>, supplier: FundSupplier): void {
  if (how.audit) showAudited(number, supplier);
  else showDone({ route: LEDGER, params: { supplier } });
}

function Payable({ document, supplier }: { document: DocumentStore<PayableState>; supplier: FundSupplier }) {
  const order = useDocumentState(document, (state) => state.record);
  const isNew = useDocumentState(document, ({ made }) => !!made);
  const types = useBusinessTypes(tellFailure);
  const [mayEdit, mayAudit, mayPay] = [
    useMay(fundRight(supplierRights.editPayables)),
    useMay(fundRight(supplierRights.auditPayables)),
    useMay(fundRight(supplierRights.editPayments)),
  ];
  const money = (
    <Text size="h3" color="dark">
      {$t({ defaultMessage: '应付金额：' })}
      <Money size="sm" price={twoDecimals(order.total_amount)} />
    </Text>
  );
  const [minDate, maxDate] = [dayjs().subtract(2, 'year').toDate(), dayjs().add(2, 'year').toDate()];
  // The days of a new payable depend on its documents.
  const days = { type: 'date', locked: isNew, minDate, maxDate } as const;
  const rows = (): FormGroup<SupplierPayableOrder>[] => [
    {
      rows: [
        shownRow($t({ defaultMessage: '单据类型' }), businessTypeName(types, order.business_type)),
        { ...days, title: $t({ defaultMessage: '业务日期' }), field: 'date' },
        { ...days, title: $t({ defaultMessage: '到期日期' }), field: 'deadline' },
      ],
    },
  ];
  return (
    <RecordEditor
      document={document}
      kind={isNew ? payableKind : savedPayableKind}
      groups={rows}
      editable={isMade(order)}
      buttons={{ save: mayEdit || 'off', audit: mayAudit || 'off' }}
      onSaved={(saved) => showSaved(saved, supplier)}
      left={money}
      footer={
        <ActionFooter
          left={money}
          actions={[
            order.state === 'AUDITED' && {
              text: $t({ defaultMessage: '生成付款单' }),
              type: 'primary',
              disabled: !mayPay,
              onPress: () => void payPayable(order.id, supplier),
            },
          ]}
        />
      }
    >
      <PayableLines order={order} />
    </RecordEditor>
  );
}

function NewPayable({
  payableOrder,
  otherToPayableParams: from,
  supplier,
}: Extract<Params, { payableOrder: SupplierPayableOrder }>) {
  const [document] = useState(() =>
    createRecord<PayableState>({ record: { ...payableOrder, id: '' }, made: { from, supplier } }),
  );
  return <Payable document={document} supplier={supplier} />;
}

const PayableOrder = ({ route: { params } }: ScreenProps<Params>) =>
  params.payableOrder ? (
    <NewPayable {...params} />
  ) : (
    <OpenedDocument opening={() => payableOpening(params.id)}>
      {(document) => <Payable document={document} supplier={params.supplier} />}
    </OpenedDocument>
  );

export const StackScreen = defineScreen<Params>({
  name: 'fund/supplier-fund-accounts/payable-order-detail',
  component: PayableOrder,
  options: { title: $t({ defaultMessage: '供应商资金账务' }) },
});
