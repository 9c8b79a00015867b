import type { FilterField } from '#/components/filter/filterField';
import { type Duration, getDuration } from '#/components/filter/getDuration';
import { searchOwnBranch } from '#/components/picker/optionPickers';
import { pickFrom } from '#/components/picker/pickFrom';
import type { DocumentQuery } from '#/documents/DocumentList';
import { PRESET } from '#/services/dates/presets';
import { getSession } from '#/services/session/session';
import { $t } from '#/services/text/intl';
import type { Option } from '#/services/text/sharedEnums';
import type { CompanyUserRow } from '#/services/user/userCenterService';
import { type ApplicationRow, askingBranch, type ItemStatus } from '#/trade/goods/companyApplication/application';
import {
  type ApplicationQuery,
  getNewProductApplicationList,
} from '#/trade/goods/companyApplication/newProductApplicationService';

export interface CompanyApplicationFilter {
  dateType: ApplicationQuery['time_type'];
  date: Duration;
  branch?: Option<number>;
  applyUser?: Option<number>;
}

export const usualNewProductFilter: CompanyApplicationFilter = { dateType: 'APPLY', date: PRESET.today };

async function pickApplicant({ applyUser }: CompanyApplicationFilter): Promise<Option<number> | undefined> {
  const value = applyUser && { id: applyUser.value };
  const picked = await pickFrom<[CompanyUserRow]>('setting-center/new-product-application/company-users', { value });
  return picked && { value: picked[0].id, label: picked[0].name };
}

export const applicationFilter = (): FilterField<CompanyApplicationFilter>[] => [
  {
    key: 'dateType',
    type: 'radio',
    label: $t({ defaultMessage: '日期类型' }),
    group: [
      { value: 'APPLY', label: $t({ defaultMessage: '申请时间' }) },
      { value: 'AUDIT', label: $t({ defaultMessage: '审核时间' }) },
    ],
  },
  { key: 'date', type: 'duration-picker', label: $t({ defaultMessage: '日期范围' }) },
  { key: 'branch', type: 'select', label: $t({ defaultMessage: '申请门店' }), group: searchOwnBranch },
  { key: 'applyUser', type: 'select', label: $t({ defaultMessage: '申请人' }), group: pickApplicant },
];

/** Reads the applications of a state for the chosen branch, or for that of the user. */
export function findNewProductApplications(query: DocumentQuery<CompanyApplicationFilter>): Promise<ApplicationRow[]> {
  const { page, limit, keywords, filter, tab } = query;
  const { dateType, date, branch, applyUser } = filter;
  const [start, end] = getDuration(date);
  return getNewProductApplicationList({
    page,
    size: limit,
    time_type: dateType,
    start_time: `${start} 00:00:00`,
    end_time: `${end} 23:59:59`,
    status: tab as ItemStatus,
    keyword: keywords || undefined,
    branch_name: branch?.label ?? getSession().user.branchName,
    ...askingBranch(branch?.value),
    ...(branch && { select_branch_num: branch.value }),
    ...(applyUser && { apply_positem_creator: applyUser.label }),
  });
}
