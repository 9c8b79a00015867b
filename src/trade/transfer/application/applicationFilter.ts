import AsyncStorage from '@react-native-async-storage/async-storage';
import type { FilterField } from '#/components/filter/filterField';
import { timesOf } from '#/components/filter/getDuration';
import { pickOptions } from '#/components/picker/pickers';
import type { DocumentQuery } from '#/documents/DocumentList';
import { branchesField, goodsField, stateFieldOf } from '#/documents/list/filterFields';
import { isRecord } from '#/services/http/outbound';
import { pick } from '#/services/http/pick';
import { readStored } from '#/services/platform/readStored';
import { getSession } from '#/services/session/session';
import { toState } from '#/services/session/slice';
import { storedPeriod } from '#/services/session/storedFilter';
import { $t } from '#/services/text/intl';
import { dateTypes, type Option } from '#/services/text/sharedEnums';
import { type ApplicationType, typesOfUser } from '#/trade/transfer/application/applicationDocument';
import {
  getInnerReasonsLabelValue,
  getTransferApplications,
  type ListedApplication,
} from '#/trade/transfer/application/innerOrderService';

export interface InternalApplicationFilter {
  date: number;
  /** 0 all, 1 to be replied to, 2 replied to, 3 agreed, 4 rejected, 5 to be audited, 6 void. */
  state: number;
  dateType: '制单时间' | '审核时间';
  /** Holds one option at most. */
  reason: Option[];
  branches: Option<number>[];
  goods: Option<number>[];
  orderType: '' | ApplicationType;
}

/** The filter that another screen opens the list with. */
export interface ApplicationListParams {
  state?: number;
  date?: number;
}

const KEPT = 'FILTER_INTERNAL_APPLY';
export const keepFilter = (filter: InternalApplicationFilter): void =>
  void AsyncStorage.setItem(KEPT, JSON.stringify(filter)).catch(console.warn);

/** Returns the first filter of the list: the given parameters, then the user's last choice. */
export async function firstFilter({ state, date }: ApplicationListParams = {}): Promise<InternalApplicationFilter> {
  const { branchNum, branchName, branchRdc } = getSession().user;
  const usualApplicationFilter: InternalApplicationFilter = {
    date: storedPeriod('wholesaleIner'),
    // Shops also look for applications that they have still to audit, such as those that the centre has sent back.
    state: branchRdc ? 1 : 0,
    dateType: state ? '审核时间' : '制单时间',
    reason: [],
    branches: [{ value: branchNum, label: branchName }],
    goods: [],
    orderType: '',
  };
  const names = Object.keys(usualApplicationFilter) as (keyof InternalApplicationFilter)[];
  const stored = await readStored<InternalApplicationFilter>(KEPT);
  const kept = toState({ initialState: usualApplicationFilter }, isRecord(stored) ? pick(stored, names) : {});
  return {
    ...(kept as InternalApplicationFilter),
    ...(state !== undefined && { state }),
    ...(date !== undefined && { date }),
  };
}

const all = (): Option => ({ value: '', label: $t({ defaultMessage: '全部' }) });

export const filterFields = (): FilterField<InternalApplicationFilter>[] => [
  { key: 'date', type: 'radio', label: $t({ defaultMessage: '申请日期' }), group: dateTypes() },
  stateFieldOf('state', 0, [
    { value: 1, label: $t({ defaultMessage: '待批复' }) },
    { value: 2, label: $t({ defaultMessage: '已批复' }) },
    { value: 3, label: $t({ defaultMessage: '已同意' }) },
    { value: 4, label: $t({ defaultMessage: '已拒绝' }) },
    { value: 5, label: $t({ defaultMessage: '待审核' }) },
    { value: 6, label: $t({ defaultMessage: '已作废' }) },
  ]),
  {
    key: 'dateType',
    type: 'radio',
    label: $t({ defaultMessage: '时间类型' }),
    group: [
      { value: '制单时间', label: $t({ defaultMessage: '制单时间' }) },
      { value: '审核时间', label: $t({ defaultMessage: '审核时间' }) },
    ],
  },
  {
    key: 'reason',
    type: 'multi-select',
    label: $t({ defaultMessage: '原因' }),
    group: ({ reason }) =>
      pickOptions({
        title: $t({ defaultMessage: '选择原因' }),
        fetch: getInnerReasonsLabelValue,
        value: reason,
        multiple: false,
      }),
  },
  branchesField($t({ defaultMessage: '业务门店' })),
  goodsField(),
  {
    key: 'orderType',
    type: 'radio',
    label: $t({ defaultMessage: '申请类型' }),
    group: [
      all(),
      { value: '退货申请', label: $t({ defaultMessage: '退货申请' }) },
      { value: '直调申请', label: $t({ defaultMessage: '直调申请' }) },
    ],
  },
];

/** Finds applications of the types that the user has a right to. */
export async function findTransferApplications({
  page,
  limit,
  keywords,
  filter,
}: DocumentQuery<InternalApplicationFilter>): Promise<ListedApplication[]> {
  const types = typesOfUser().filter((type) => !filter.orderType || type === filter.orderType);
  if (!types.length) return [];
  const own = getSession()
    .user.branchs.map(({ branchNum }) => branchNum)
    .join(',');
  return getTransferApplications(page, limit, {
    ...timesOf(filter.date),
    field: keywords,
    stateCode: filter.state === 0 ? '1,2,3,4,5,6' : String(filter.state),
    branchNums: own,
    outBranchNums: own,
    toBranchNums: filter.branches.map(({ value }) => value).join(','),
    ...(types.length === 1 && { innerType: types[0] }),
    dateType: filter.dateType,
    innerOrderReason: filter.reason[0]?.value ?? '',
    ...(filter.goods.length > 0 && { itemNums: filter.goods.map(({ value }) => value) }),
  });
}
