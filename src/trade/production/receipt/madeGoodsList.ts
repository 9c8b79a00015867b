import type { FilterField } from '#/components/filter/filterField';
import { timesOf } from '#/components/filter/getDuration';
import { auditTag } from '#/documents/auditTag';
import type { DocumentQuery } from '#/documents/DocumentList';
import type { StateTag } from '#/documents/DocumentRow';
import { branchesField, stateFieldOf } from '#/documents/list/filterFields';
import { PRESET } from '#/services/dates/presets';
import { paging } from '#/services/http/paging';
import { getSession } from '#/services/session/session';
import { $t } from '#/services/text/intl';
import { dateTypes, type Option } from '#/services/text/sharedEnums';
import type { BranchProcessQuery } from '#/trade/production/receipt/branchProcessService';

export interface MadeGoodsFilter {
  dateType: number;
  /** The state as it is sent, or an empty text for all. */
  state: string;
  branches: Option<number>[];
}

/** Returns the filters for lists of produced goods. */
export const madeGoodsFilter = (dateLabel: string) => ({
  defaultValue: { dateType: PRESET.threeDays, state: '', branches: [] } as MadeGoodsFilter,
  data: [
    { key: 'dateType', type: 'radio', label: dateLabel, group: dateTypes() },
    stateFieldOf('state', '', [
      { value: '待审核', label: $t({ defaultMessage: '待审核' }) },
      { value: '已审核', label: $t({ defaultMessage: '已审核' }) },
    ]),
    branchesField(),
  ] satisfies FilterField<MadeGoodsFilter>[],
});

/** Returns the request for one page. Without chosen branches it has all branches of the user. */
export function madeGoodsQuery({ page, limit, keywords, filter }: DocumentQuery<MadeGoodsFilter>): BranchProcessQuery {
  const own = getSession().user.branchs.map(({ branchNum }) => branchNum);
  const chosen = filter.branches.map(({ value }) => value);
  return {
    ...timesOf(filter.dateType),
    state: filter.state,
    fid: keywords,
    branchNums: (chosen.length ? chosen : own).join(','),
    ...paging(page, limit),
  };
}

export const madeGoodsState = ({ stateCode }: { stateCode: number }): StateTag => auditTag(stateCode === 1);
