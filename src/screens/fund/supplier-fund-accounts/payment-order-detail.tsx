import dayjs from 'dayjs';
import { type FormGroup, picked } from '#/components/form/formRows';
import { shownRow } from '#/components/form/shownRow';
import { tellFailure } from '#/components/overlay/tellFailure';
import { pickOption } from '#/components/picker/pickers';
import { type DocumentStore, useDocumentState } from '#/documents/documentStore';
import { RecordEditor } from '#/documents/RecordEditor';
import { OpenedDocument } from '#/documents/SavedDocument';
import { twoDecimals } from '#/services/fund/money';
import { navigate } from '#/services/navigation/rootNavigation';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { fundRight, useMay } from '#/services/rights/may';
import { $t } from '#/services/text/intl';
import { supplierRights } from '#/trade/fund/supplier/ledger';
import { isMade } from '#/trade/fund/supplier/payable';
import { paymentKind, paymentOpening, type SupplierPaymentState } from '#/trade/fund/supplier/payment';
import type { FundSupplier, SupplierPaymentOrder } from '#/trade/fund/supplier/supplierFundService';
import { businessTypeName, useBusinessTypes } from '#/trade/payment/useBusinessTypes';

export interface Params {
  id: string;
  supplier: FundSupplier;
}

/** Lets the user choose one of the types by name. */
const pickSettlement = ({ types, record: { settlement_type: name } }: SupplierPaymentState) =>
  pickOption({
    title: $t({ defaultMessage: '选择结算方式' }),
    value: name ? { label: name, value: name } : undefined,
    fetch: async () => types.map((type) => ({ label: type.name, value: type.name })),
  });

function Payment({ document, supplier }: { document: DocumentStore<SupplierPaymentState>; supplier: FundSupplier }) {
  const editable = useDocumentState(document, ({ record }) => isMade(record));
  const types = useBusinessTypes(tellFailure);
  const mayEdit = useMay(fundRight(supplierRights.editPayments));
  const mayAudit = useMay(fundRight(supplierRights.auditPayments));
  const rows = (state: SupplierPaymentState): FormGroup<SupplierPaymentOrder>[] => {
    const { record: order } = state;
    const payable = !editable && order.payable_order_id;
    return [
      {
        rows: [
          shownRow($t({ defaultMessage: '单据类型' }), businessTypeName(types, order.business_type)),
          {
            type: 'date',
            title: $t({ defaultMessage: '业务日期' }),
            field: 'date',
            minDate: dayjs().subtract(2, 'year').toDate(),
            maxDate: dayjs().add(2, 'year').toDate(),
          },
          shownRow($t({ defaultMessage: '付款账户' }), order.src_account?.name),
        ],
      },
      {
        rows: [
          shownRow($t({ defaultMessage: '目标往来单位' }), order.settlement_unit?.name),
          shownRow($t({ defaultMessage: '收款账户' }), order.dst_account?.name),
        ],
      },
      {
        rows: [
          {
            type: 'choice',
            title: $t({ defaultMessage: '结算方式' }),
            text: order.settlement_type,
            open: () => picked(pickSettlement(state), (_, { value }) => ({ settlement_type: value })),
          },
          shownRow($t({ defaultMessage: '本次付款金额' }), twoDecimals(order.total_amount)),
        ],
      },
      {
        rows: [
          !!payable && {
            type: 'link',
            title: $t({ defaultMessage: '关联应付单号' }),
            readable: true,
            text: payable,
            open: async () => {
              navigate('fund/supplier-fund-accounts/payable-order-detail', { id: payable, supplier });
              return undefined;
            },
          },
        ],
      },
    ];
  };
  return (
    <RecordEditor
      document={document}
      kind={paymentKind}
      groups={rows}
      editable={editable}
      buttons={{ save: mayEdit || 'off', audit: mayAudit || 'off' }}
      again={{
        route: 'fund/supplier-fund-accounts/list',
        params: { supplier },
      }}
    />
  );
}

/** Shows a payment to a supplier. Its day and type can be changed until the audit. */
const PaymentOrder = ({ route: { params } }: ScreenProps<Params>) => (
  <OpenedDocument opening={() => paymentOpening(params.id)}>
    {(document) => <Payment document={document} supplier={params.supplier} />}
  </OpenedDocument>
);

export const StackScreen = defineScreen<Params>({
  name: 'fund/supplier-fund-accounts/payment-order-detail',
  component: PaymentOrder,
  options: { title: $t({ defaultMessage: '供应商资金账务' }) },
});
