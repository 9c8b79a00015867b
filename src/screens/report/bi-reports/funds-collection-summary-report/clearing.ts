import type { ClearedItem } from '#/screens/report/bi-reports/branchMoney';
import { round, sum } from '#/services/numbers/round';
import { isEmpty, type ReportValue } from '#/trade/report/reportService';

type ClearingKind = 'direct' | 'indirect' | 'subsidy';
/** The due amount, the received one, and their difference. An amount is absent if the reply lacks it. */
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
 * Returns the items by kind of clearing. An item with both kinds is listed in both sections, each with its own due
 * amount. Its received money is the same in both, so it counts once in the total.
 */
export function clearingStatement(items: readonly ClearedItem[]): { sections: ClearingSection[]; total: ClearedMoney } {
  const moneyOf = (item: ClearedItem, due: ReportValue): ClearedMoney => [
    cents(due),
    cents(item.paymentReceive),
    cents(item.feeMoney),
  ];
  const sections = (Object.keys(DUE) as ClearingKind[]).flatMap((kind) => {
    const lines = items.flatMap((item) => {
      const due = DUE[kind](item);
      return due === undefined ? [] : [{ name: item.paymentPayBy, money: moneyOf(item, due) }];
    });
    return lines.length ? [{ kind, lines, subtotal: added(lines.map(({ money }) => money)) }] : [];
  });
  const [due] = added(sections.map(({ subtotal }) => subtotal));
  const shown = items.filter((item) => Object.values(DUE).some((dueOf) => dueOf(item) !== undefined));
  const [, received, difference] = added(shown.map((item) => moneyOf(item, undefined)));
  return { sections, total: [due, received, difference] };
}
