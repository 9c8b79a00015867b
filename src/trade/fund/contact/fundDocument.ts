import type { TextColor } from '#/components/text/Text';
import { twoDecimals } from '#/services/fund/money';
import { difference, sum } from '#/services/numbers/round';
import { $t } from '#/services/text/intl';
import type { Option } from '#/services/text/sharedEnums';
import { startOf } from '#/services/text/startOf';
import { inWords } from '#/services/text/storedWords';
import type { DailyContactTotal, FundDocument, WriteOffRecord } from '#/trade/fund/contact/contactService';
import { orderTypes, sideOf } from '#/trade/fund/contact/sides';
import { businessTypeName } from '#/trade/payment/useBusinessTypes';

export const REQUISITION = '要货单';
const FEES = ['外部费用单', '应收费用单', '应付费用单', '外部费用单（门店-供应商）'];

/** Whether the money of a document is frozen now. */
export const isFrozen = ({ pay_type }: Pick<FundDocument, 'pay_type'>): boolean => pay_type === 'CONFIRMED';
export const isReleased = ({ pay_type }: Pick<FundDocument, 'pay_type'>): boolean => pay_type === 'INVALID';

/** Names the kind of a document. Payments before the goods have names of their own. */
const switchType = (orderType: string, pre?: FundDocument['pre']): string => {
  if (!pre) return orderType;
  if (orderType === '收款单') return '预收款单';
  return orderType === '付款单' ? '预付款单' : orderType;
};

/** Returns the kind of the document that this one was made from, or an empty text. */
const sourceOf = ({ quick_order_type, order_type }: FundDocument): string =>
  typeof quick_order_type === 'string' && ['应收单', '应付单', '付款单'].includes(order_type) ? quick_order_type : '';

/** Longer names of fees are cut to `KEPT` characters. */
const LONGEST = 13;
const KEPT = 11;

/** Returns a title such as "商品应付单-调出单". The title of a fee includes its name. */
export function documentTitle(document: FundDocument, businessTypes: readonly Option[]): string {
  const { business_type, order_type, pre, quick_order_type, order_details } = document;
  const behind = sourceOf(document);
  const source = behind && `-${inWords(behind)}`;
  const fee = FEES.includes(quick_order_type ?? '') && order_details?.[0]?.item_name;
  const named = fee ? `(${fee}${source})` : source;
  const suffix = fee && named.length > LONGEST ? `${startOf(named, KEPT)}...)` : named;
  const kind = $t(
    { defaultMessage: '{business}{document}' },
    { business: businessTypeName(businessTypes, business_type), document: inWords(switchType(order_type, pre)) },
  );
  return kind + suffix;
}

/** Why a freeze has ended. */
const FROZEN_REASON_MAP = (): Record<string, string> => ({
  AUDITED: $t({ defaultMessage: '单据已审核' }),
  CANCELED: $t({ defaultMessage: '单据已作废' }),
  EXPIRED: $t({ defaultMessage: '超时解冻' }),
  MANUAL: $t({ defaultMessage: '手动解冻' }),
});

interface FreezeTag {
  type: 'primary' | 'alert';
  text: string;
}

/** Tags beside the title of a document whose money is frozen, or was. */
export function freezeTags(document: Pick<FundDocument, 'pay_type' | 'frozen_reason'>): FreezeTag[] {
  if (isFrozen(document)) return [{ type: 'alert', text: $t({ defaultMessage: '冻结中' }) }];
  if (!isReleased(document)) return [];
  const reasons = document.frozen_reason?.map((code) => FROZEN_REASON_MAP()[code] ?? code);
  return (reasons ?? [$t({ defaultMessage: '已解冻' })]).map((text) => ({ type: 'primary', text }));
}

export const signedAmount = ({ order_amount = 0 }: FundDocument): { text: string; color: TextColor } =>
  order_amount > 0
    ? { text: `+${twoDecimals(order_amount)}`, color: 'warning' }
    : { text: twoDecimals(order_amount), color: 'dark' };

/** Returns the part of a frozen requisition that the balance pays. An outside account pays the rest. */
export const paidByBalance = ({ frozen_amount, order_amount }: FundDocument): number =>
  difference(frozen_amount ?? 0, order_amount ?? 0);

/** Whether to show what a requisition is paid from, which is known while its money is frozen. */
export const tellsSources = (document: FundDocument): boolean =>
  sourceOf(document) === REQUISITION && isFrozen(document) && typeof document.frozen_amount === 'number';

export const auditDay = ({ audit_at }: Pick<FundDocument, 'audit_at'>): string => (audit_at ?? '').slice(0, 10);

/** Returns the income and the expense of a whole day, however few of its documents are loaded. */
export const movedOn = (day: DailyContactTotal): Record<'in' | 'out', number> => {
  const total = (isIn: boolean) =>
    sum(orderTypes.map(sideOf).map((side) => (side?.isIn === isIn ? day[side.amount] : 0)));
  return { in: total(true), out: total(false) };
};

/** Whether the document settles others. Such receipts and payments weren't made from a document. */
export const isSettling = ({ order_type }: FundDocument): boolean => order_type === '收款单' || order_type === '付款单';

/** Names the document or business of a write-off from the user's side. */
export const writeOffName = ({ business_type }: WriteOffRecord, businessTypes: readonly Option[]): string =>
  inWords(sideOf(business_type)?.mirrored) || businessTypeName(businessTypes, business_type);

/** Names the amounts of a write-off. Its document has the name that head office uses. */
export function writeOffWords({ business_type }: WriteOffRecord): readonly [total: string, settled: string] {
  const ours = sideOf(business_type)?.mirrored;
  const words: Record<string, [string, string]> = {
    应收单: [$t({ defaultMessage: '应收金额' }), $t({ defaultMessage: '已收金额' })],
    应付单: [$t({ defaultMessage: '应付金额' }), $t({ defaultMessage: '已付金额' })],
    收款单: [$t({ defaultMessage: '实收金额' }), $t({ defaultMessage: '已核销金额' })],
    付款单: [$t({ defaultMessage: '实付金额' }), $t({ defaultMessage: '已核销金额' })],
  };
  return words[ours ?? ''] ?? [$t({ defaultMessage: '金额' }), $t({ defaultMessage: '金额' })];
}
