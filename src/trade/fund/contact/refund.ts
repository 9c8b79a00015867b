import { alike } from '#/documents/alike';
import { member } from '#/documents/attempt';
import type { SavedKind } from '#/documents/savedKind';
import { wholeCents } from '#/services/fund/money';
import { readPages } from '#/services/fund/readPages';
import { sum } from '#/services/numbers/round';
import { $t } from '#/services/text/intl';
import { beginAnew } from '#/trade/fund/beginAnew';
import { betweenGroups, queryPayMentOrder } from '#/trade/fund/contact/contactOrderService';
import { savePaymentOrder, type UnitBalance } from '#/trade/fund/contact/contactService';
import { type Refund, type RefundState, refundSlice } from '#/trade/fund/requestDrafts';

/** Returns the balance that can be paid back to a unit. */
export const refundable = ({ balance = 0 }: UnitBalance): number => Math.max(0, wholeCents(balance));

/** Begins an application for all that can be paid back. Returns the last one instead while its outcome is unknown. */
export const beginRefund = (
  of: Pick<Refund, 'business_type' | 'src_group_id' | 'balances'>,
): Promise<Refund | undefined> =>
  beginAnew(
    refundKind,
    refundSlice,
    { ...of, amounts: of.balances.map(refundable) },
    (last) => last.business_type === of.business_type && last.src_group_id === of.src_group_id,
  );

/** Returns the fault of the amounts. */
function refusalOf({ balances, amounts }: Refund): string | undefined {
  const wrong = balances.find((unit, i) => amounts[i]! < 0 || amounts[i]! > refundable(unit));
  if (wrong) return $t({ defaultMessage: '{unit}的退款金额超出允许范围' }, { unit: wrong.dst_unit_name });
  return amounts.some((amount) => amount > 0) ? undefined : $t({ defaultMessage: '请输入退款金额' });
}

/** Makes an application once. After a lost reply it is looked for among all that aren't void, as it may be audited. */
export const refundKind: SavedKind<RefundState, string | undefined> = {
  number: member('number'),
  savesOnce: true,
  // The balances are left out, so that an equal application is recognised after they have changed.
  apart: {
    set: (state) => ({
      ...state,
      record: {
        ...state.record,
        balances: state.record.balances.map(({ dst_unit_id, dst_unit_name }) => ({ dst_unit_id, dst_unit_name })),
      },
    }),
  },
  checks: [({ record }) => refusalOf(record)],
  send: ({ record: { business_type, src_group_id, balances, amounts } }) =>
    savePaymentOrder({
      business_type,
      src_group_id,
      details: balances.flatMap(({ dst_unit_id }, i) => (amounts[i]! > 0 ? { dst_unit_id, amount: amounts[i]! } : [])),
    }),
  numberIn: (id) => id,
  async find({ record: { business_type, src_group_id, balances, amounts } }) {
    const [unit, ...others] = balances.filter((_, i) => amounts[i]! > 0);
    const query_dtos = betweenGroups(business_type, src_group_id, others.length ? undefined : unit?.dst_unit_id);
    const orders = await readPages(async (paging) => (await queryPayMentOrder({ ...paging, query_dtos })).orders);
    const valid = orders.filter(({ state }) => state !== 'CANCELED');
    return alike(valid, 'id', { total_amount: sum(amounts) });
  },
};
