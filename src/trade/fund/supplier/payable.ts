import { confirmKnowing } from '#/documents/auditQuestion';
import type { Fact } from '#/documents/DocumentRow';
import type { Opening } from '#/documents/openDocument';
import type { Press, SavedKind } from '#/documents/savedKind';
import { actionName } from '#/documents/useDocumentSubmit';
import { yuanOrZero } from '#/services/fund/money';
import { fundRight, may, noRight } from '#/services/rights/may';
import { defineSlice } from '#/services/session/slice';
import { $t } from '#/services/text/intl';
import { existing } from '#/trade/fund/moneyRecord';
import { findPayable, supplierRights } from '#/trade/fund/supplier/ledger';
import {
  auditpayableorderService,
  type FundSupplier,
  type OtherToPayableRequest,
  readPayableOrderService,
  type SupplierPayableOrder,
  saveOtherToPayableOrderService,
  updatepayableorderService,
} from '#/trade/fund/supplier/supplierFundService';

export interface PayableState {
  record: SupplierPayableOrder;
  /** The documents that a new payable is made from. */
  made?: { from: OtherToPayableRequest; supplier: FundSupplier };
}

const payableSlice = defineSlice({
  key: 'supplierPayable',
  initialState: { record: { id: '' } as SupplierPayableOrder } as PayableState,
  reducers: {},
});

export const isMade = ({ state }: Pick<SupplierPayableOrder, 'state'>): boolean => state === 'CREATED';

interface Owed {
  record: Pick<SupplierPayableOrder, 'total_amount'>;
}

/** Asks before a save: "请确认是否审核?" under "审核应付单". Before an audit the question names the money. */
export const asksBriefly =
  (noun: () => string) =>
  ({ record: { total_amount: money } }: Owed, { audit }: Press): Promise<boolean> => {
    const question = audit ? $t({ defaultMessage: '请确认是否审核?' }) : $t({ defaultMessage: '请确认是否保存?' });
    const facts: Fact[] = audit && money ? [[$t({ defaultMessage: '金额：' }), yuanOrZero(money)]] : [];
    return confirmKnowing(question, { facts }, { title: actionName(noun(), audit) });
  };

/** Checks the first right before a save, and the second before an audit. */
export const needsFundRight =
  (edit: string, audit: string) =>
  (_: unknown, how: Press): true | string =>
    may(fundRight(how.audit ? audit : edit)) || noRight();

const readPayable = (id: string) => existing(readPayableOrderService({ id }));

const sourcesOf = ({ quick_order_info }: SupplierPayableOrder): string[] =>
  (quick_order_info?.common_business_infos ?? []).map(({ id }) => id).sort();

/**
 * Saves a payable. A new one is made from business documents, each of which belongs to one payable only, so after a
 * lost reply it is found by them. Of a saved one only its days can change.
 */
export const payableKind: SavedKind<PayableState, { id: string }> = {
  number: {
    get: ({ record }) => record.id,
    set: (state, id = '') => ({ ...state, record: { ...state.record, id } }),
  },
  checks: [
    needsFundRight(supplierRights.editPayables, supplierRights.auditPayables),
    asksBriefly(() => $t({ defaultMessage: '应付单' })),
  ],
  async send({ record: { id, date, deadline }, made }, { audit }) {
    if (!id) return saveOtherToPayableOrderService({ ...made!.from, state: audit ? 'AUDITED' : 'CREATED' });
    await updatepayableorderService({ id, date, deadline });
    if (audit) await auditpayableorderService({ id });
    return { id };
  },
  numberIn: ({ id }) => id,
  isAudited: async ({ record }) => !isMade(await readPayable(record.id)),
  async find({ made }) {
    const ids = [...made!.from.ids].sort().join();
    const found = await findPayable(made!.supplier, (payable) => sourcesOf(payable).join() === ids);
    return found ? [{ number: found.id, holds: () => true }] : [];
  },
};

/** The audit of a saved payable is a call of its own: changed days are stored, even if it is refused. */
export const savedPayableKind: typeof payableKind = {
  ...payableKind,
  audit: (id) => auditpayableorderService({ id }),
};

export const payableOpening = (id: string): Opening<PayableState> => ({
  slice: payableSlice,
  key: id,
  read: async () => ({ record: await readPayable(id) }),
  isEditable: ({ record }) => isMade(record),
});
