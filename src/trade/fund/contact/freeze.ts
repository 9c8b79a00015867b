import dayjs from 'dayjs';
import { type Duration, getDuration } from '#/components/filter/getDuration';
import type { StateTag } from '#/documents/DocumentRow';
import { type FundCondition, where, withValue } from '#/services/fund/fundQuery';
import { $t } from '#/services/text/intl';
import type { FrozenReceipt } from '#/trade/fund/contact/freezeService';

export type FreezeState = 'CONFIRMED' | 'CANCELED';

export const freezeTag = ({ state }: Pick<FrozenReceipt, 'state'>): StateTag | undefined =>
  ({
    CONFIRMED: { type: 'warning', text: $t({ defaultMessage: '冻结中' }) } as const,
    CANCELED: { type: 'process', text: $t({ defaultMessage: '已解冻' }) } as const,
  })[state as FreezeState];

/** The sides and the business type of the frozen money. */
export interface FreezeScope {
  group?: { id: number | string };
  unit?: { id: number | string };
  /** The settlement group of the user. */
  dst_group?: { id: number | string };
  business_type?: string;
}

/** The longest freeze, in days. */
const LONGEST = 180;

/** Shows all freezes in force. The chosen days only apply to those that have ended. */
function daysOf(state: FreezeState, chosen: Duration): [string, string] {
  if (state === 'CANCELED') return getDuration(chosen);
  return [dayjs().subtract(LONGEST, 'day').format('YYYY-MM-DD'), dayjs().format('YYYY-MM-DD')];
}

export const freezeConditions = (
  { group, unit, dst_group, business_type }: FreezeScope,
  { state, id, date }: { state: FreezeState; id: string; date: Duration },
): FundCondition[] =>
  withValue([
    where('id', 'EQUAL', id),
    where('date', 'BETWEEN', daysOf(state, date)),
    where('src_group_id', 'EQUAL', group?.id),
    where('dst_group_id', 'IN', [dst_group?.id]),
    where('dst_unit_id', 'EQUAL', unit?.id),
    where('state', 'IN', [state]),
    where('business_type', 'IN', business_type ? [business_type] : []),
  ]);
