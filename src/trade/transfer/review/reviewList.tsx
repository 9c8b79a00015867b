import type { FilterField } from '#/components/filter/filterField';
import { timesOf } from '#/components/filter/getDuration';
import type { StateTag } from '#/documents/DocumentRow';
import { ownBranchNums } from '#/services/branch/receivingBranches';
import { PRESET } from '#/services/dates/presets';
import { $t } from '#/services/text/intl';
import { dateTypes } from '#/services/text/sharedEnums';
import type { TransferInOrder, TransferInOrderQuery } from '#/trade/transfer/in/chainTransferService';

const ALL = '全部';
export interface ReviewFilter {
  date: number;
  checkState: typeof ALL | NonNullable<TransferInOrder['inOrderCheckState']>;
}
export const usualReviews: ReviewFilter = { date: PRESET.threeDays, checkState: ALL };

const states = () => ({
  未复核: { type: 'error', text: $t({ defaultMessage: '未复核' }) } satisfies StateTag,
  部分复核: { type: 'warning', text: $t({ defaultMessage: '部分复核' }) } satisfies StateTag,
  已复核: { type: 'process', text: $t({ defaultMessage: '已复核' }) } satisfies StateTag,
});

export const reviewState = ({ inOrderCheckState }: TransferInOrder): StateTag =>
  states()[inOrderCheckState ?? '未复核'];

export const reviewFields = (): FilterField<ReviewFilter>[] => [
  { key: 'date', type: 'radio', label: $t({ defaultMessage: '调入日期' }), group: dateTypes() },
  {
    key: 'checkState',
    type: 'radio',
    label: $t({ defaultMessage: '复核状态' }),
    group: [
      { value: ALL, label: $t({ defaultMessage: '全部' }) },
      ...Object.entries(states()).map(([value, { text }]) => ({ value, label: text })),
    ],
  },
];

/** Returns the query for audited orders of the user's branches. */
export function reviewQuery(keywords: string, { date, checkState }: ReviewFilter): TransferInOrderQuery {
  return {
    branchNums: ownBranchNums(),
    orderFid: keywords,
    ...timesOf(date),
    orderState: 2,
    checkState: checkState === ALL ? undefined : checkState,
  };
}
