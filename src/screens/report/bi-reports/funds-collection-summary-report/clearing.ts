import type { ClearedItem } from '#/screens/report/bi-reports/branchMoney';
import { round, sum } from '#/services/numbers/round';
import { isEmpty, type ReportValue } from '#/trade/report/reportService';

type ClearingKind = 'direct' | 'indirect' | 'subsidy';
/**
 * The due amount, the received one, and their difference. An amount is absent if another section shows it or it hasn't
 * arrived.
 */
export type ClearedMoney = readonly [due?: number, received?: number, difference?: number];

interface ClearingSection {
  kind: ClearingKind;
  lines: { name: string; money: ClearedMoney }[];
  subtotal: ClearedMoney;
}

const SUBSIDIES = ['结算-办卡补助', '结算-消费券'];

const isSubsidy = ({ paymentPayBy }: ClearedItem): boolean => SUBSIDIES.some((name) => paymentPayBy?.includes(name));
const unlessZero = (money: ReportValue): ReportValue => (Number(money) ? money : undefined);

/** The sections in their order, with the due amount of an item. Undefined if the item doesn't belong to the section. */
const DUE: Record<ClearingKind, (item: ClearedItem) => ReportValue> = {
  direct: (item) => (isSubsidy(item) ? undefined : unlessZero(item.qfPaymentMoney)),
  indirect: (item) => (isSubsidy(item) ? undefined : unlessZero(item.fqfPaymentMoney)),
  subsidy: (item) => (isSubsidy(item) ? (item.qfPaymentMoney ?? 0) : undefined),
};

const cents = (money: ReportValue): number | undefined => (isEmpty(money) ? undefined : round(money!, 2));

const added = (amounts: readonly ClearedMoney[]): ClearedMoney => [
  sum(amounts.map(([due]) => due)),
  sum(amounts.map(([, received]) => received)),
  sum(amounts.map(([, , difference]) => difference)),
];

/**
 * Returns the items by kind of clearing. An item with both kinds is listed in both sections with its due amounts. Its
 * received money is a single amount and only counts in the first section, so that the subtotals add up to the total.
 */
export function clearingStatement(items: readonly ClearedItem[]): { sections: ClearingSection[]; total: ClearedMoney } {
  const received = new Set<ClearedItem>();
  const sections = (Object.keys(DUE) as ClearingKind[]).flatMap((kind) => {
    const lines = items.flatMap((item) => {
      const due = DUE[kind](item);
      if (due === undefined) return [];
      const money: ClearedMoney = received.has(item)
        ? [cents(due)]
        : [cents(due), cents(item.paymentReceive), cents(item.feeMoney)];
      received.add(item);
      return [{ name: item.paymentPayBy, money }];
    });
    return lines.length ? [{ kind, lines, subtotal: added(lines.map(({ money }) => money)) }] : [];
  });
  return { sections, total: added(sections.map(({ subtotal }) => subtotal)) };
}
