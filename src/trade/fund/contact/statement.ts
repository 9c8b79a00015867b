import type { DateRange } from '#/services/dates/periods';
import { getSettlementUnit } from '#/services/fund/fundAccountService';
import { where } from '#/services/fund/fundQuery';
import { noRight } from '#/services/rights/may';
import { getSession } from '#/services/session/session';
import { $t } from '#/services/text/intl';
import { exportFranchiseBill } from '#/trade/fund/contact/contactService';
import { EVERY_GROUP, type Holder, type KnownUnit } from '#/trade/fund/contact/holder';

/** The right to download statements of the current account, at the fund server. */
export const STATEMENT_RIGHT = '往来对账对账单下载';

/** The query of a statement. */
export interface StatementWish extends DateRange {
  /** The group at head office. */
  group?: Holder['group'];
  /** An empty list means all units of the user's settlement group. */
  units: readonly KnownUnit[];
  businessTypes: readonly string[];
}

const ALL = 10_000_000;

/** The units of the user's settlement group. */
export async function findGroupUnits(): Promise<KnownUnit[]> {
  const { group } = getSession().unionUser;
  // Without a group the fund server would return the units of all.
  if (!group) throw new Error(noRight());
  return getSettlementUnit({ page: 1, size: ALL, query_dtos: [where('group_id', 'EQUAL', group.group_id)] });
}

/** Writes a statement, and returns the address of its file. */
export const writeStatement = ({ start, end, group = EVERY_GROUP, units, businessTypes }: StatementWish) =>
  exportFranchiseBill({
    query_dtos: [
      where('audit_at', 'BETWEEN', [start, end]),
      where(
        'dst_unit_id',
        'IN',
        units.map(({ id }) => id),
      ),
      where('src_group_id', 'EQUAL', group.id),
      where('business_type', 'IN', businessTypes),
    ],
  });

/** Adds or removes a business type. The last one can't be removed. */
export function toggleType(chosen: readonly string[], type: string): readonly string[] {
  if (!chosen.includes(type)) return [...chosen, type];
  return chosen.length > 1 ? chosen.filter((each) => each !== type) : chosen;
}

/** Longer lists of names are cut. */
const ROOM = 10;

/** Returns a short text for the chosen units. */
export function unitsInWords(units: readonly KnownUnit[]): string {
  const names = units.map(({ name }) => name).join($t({ defaultMessage: '，' }));
  if (!names) return $t({ defaultMessage: '全部往来单位' });
  if (names.length <= ROOM) return names;
  return $t({ defaultMessage: '{names}...（共{count}项）' }, { names: names.slice(0, ROOM), count: units.length });
}
