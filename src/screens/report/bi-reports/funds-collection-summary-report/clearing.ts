import type { ClearedItem } from '#/screens/report/bi-reports/branchMoney';
import { round, sum } from '#/services/numbers/round';
import { isEmpty, type ReportValue } from '#/trade/report/reportService';

type ClearingKind = 'direct' | 'indirect' | 'subsidy';
/** What was due, what was received, and the difference. Absent where it stands elsewhere or hasn't arrived. */
export type ClearedMoney = readonly [due?: number, received?: number, difference?: number];

interface ClearingSection {
  kind: ClearingKind;
  lines: { name: string; money: ClearedMoney }[];
  subtotal: ClearedMoney;
}

const SUBSIDIES = ['结算-办卡补助', '结算-消费券'];

const isSubsidy = ({ paymentPayBy }: ClearedItem): boolean => SUBSIDIES.some((name) => paymentPayBy?.includes(name));
const unlessZero = (money: ReportValue): ReportValue => (Number(money) ? money : undefined);

/** The sections in their order, with what is due of an item there; undefined where it doesn't belong. */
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
 * The items by how they are cleared. One that is cleared in both ways stands in both sections with what is due there, but
 * what was received of it is one amount: it stands in the first, so that the subtotals add up to the total.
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
