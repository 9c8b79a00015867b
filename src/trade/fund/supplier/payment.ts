import { confirm } from '#/components/overlay/ask';
import { during } from '#/components/overlay/during';
import { tellFailure } from '#/components/overlay/tellFailure';
import type { Opening } from '#/documents/openDocument';
import type { SavedKind } from '#/documents/savedKind';
import { afterLook } from '#/documents/takeOnce';
import { navigate } from '#/services/navigation/rootNavigation';
import { defineSlice } from '#/services/session/slice';
import { $t } from '#/services/text/intl';
import { existing } from '#/trade/fund/moneyRecord';
import { findPayment, supplierRights } from '#/trade/fund/supplier/ledger';
import { asksBriefly, isMade, needsFundRight } from '#/trade/fund/supplier/payable';
import {
  auditpaymentorderService,
  type FundSupplier,
  findSettlementTypeService,
  readPaymentOrderService,
  type SupplierPaymentOrder,
  type SupplierSettlementType,
  savePaymentOrderByPayable,
  updatepaymentorderService,
} from '#/trade/fund/supplier/supplierFundService';

export interface SupplierPaymentState {
  record: SupplierPaymentOrder;
  /** The settlement types to choose from, while the payment can be changed. */
  types: readonly SupplierSettlementType[];
}

const paymentSlice = defineSlice({
  key: 'supplierPayment',
  initialState: { record: { id: '' } as SupplierPaymentOrder, types: [] } as SupplierPaymentState,
  reducers: {},
});

/** Gives a new payment the payment service's own settlement type, if there is one. */
export const withSettlementType = (
  record: SupplierPaymentOrder,
  types: readonly SupplierSettlementType[],
): SupplierPaymentOrder => ({
  ...record,
  settlement_type: record.settlement_type || types.find(({ trelix }) => trelix)?.name,
});

export const paymentOpening = (id: string): Opening<SupplierPaymentState> => ({
  slice: paymentSlice,
  key: id,
  async read() {
    const read = await existing(readPaymentOrderService({ id }));
    const types = isMade(read) ? await findSettlementTypeService() : [];
    return { record: withSettlementType(read, types), types };
  },
  isEditable: ({ record }) => isMade(record),
});

/** Saves a payment, which the fund server has already made from a payable. */
export const paymentKind: SavedKind<SupplierPaymentState, unknown> = {
  number: {
    get: ({ record }) => record.id,
    set: (state, id = '') => ({ ...state, record: { ...state.record, id } }),
  },
  checks: [
    needsFundRight(supplierRights.editPayments, supplierRights.auditPayments),
    ({ record }) => !!record.src_account_id || $t({ defaultMessage: '请选择付款账户' }),
    ({ record }) => !!record.settlement_type || $t({ defaultMessage: '请选择结算方式' }),
    asksBriefly(() => $t({ defaultMessage: '付款单' })),
  ],
  send: ({ record: { id, date, settlement_type, src_account_id, total_amount } }) =>
    updatepaymentorderService({ id, date, settlement_type, src_account_id, total_amount }),
  audit: (id) => auditpaymentorderService({ id }),
  isAudited: async ({ record: { id } }) => !isMade(await readPaymentOrderService({ id })),
};

interface Paid extends Pick<FundSupplier, 'settlement_unit_id'> {
  payable: string;
}
const standing = async ({ payable, ...supplier }: Paid): Promise<string | undefined> =>
  (await findPayment(supplier, ({ payable_order_id }) => payable_order_id === payable))?.id;

/** Makes a payment. Each call would make another one. */
const makePayment = afterLook({
  name: 'payablePayment',
  call: ({ payable }: Paid) => savePaymentOrderByPayable({ id: payable }),
  // `paymentOf` has just looked when a try begins.
  look: async (paid, before?: boolean) => before === false && !!(await standing(paid)),
});

/** Returns the existing payment of a payable, or makes one. */
const paymentOf = async (paid: Paid): Promise<string> =>
  (await standing(paid)) ?? (await makePayment(paid)) ?? (await standing(paid))!;

/** Makes and opens the payment of a payable, after a question. */
export async function payPayable(payable: string, supplier: FundSupplier): Promise<void> {
  const title = $t({ defaultMessage: '生成付款单' });
  if (!(await confirm($t({ defaultMessage: '请确认是否生成付款单?' }), { title }))) return;
  try {
    const { settlement_unit_id } = supplier;
    const id = await during($t({ defaultMessage: '请稍等' }), paymentOf({ payable, settlement_unit_id }));
    navigate('fund/supplier-fund-accounts/payment-order-detail', { id, supplier });
  } catch (error) {
    tellFailure(error);
  }
}
