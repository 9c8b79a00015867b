import type { FilterField } from '#/components/filter/filterField';
import { timesOf } from '#/components/filter/getDuration';
import { goodsOptions } from '#/components/picker/optionPickers';
import { pickClients, pickOption } from '#/components/picker/pickers';
import type { DocumentQuery } from '#/documents/DocumentList';
import { stateFieldOf } from '#/documents/list/filterFields';
import { PRESET } from '#/services/dates/presets';
import { paging } from '#/services/http/paging';
import { ownRegions } from '#/services/partners/regions';
import { getClientEmployees } from '#/services/partners/wholesaleClients';
import { getSession } from '#/services/session/session';
import { $t } from '#/services/text/intl';
import { dateTypes, type Option } from '#/services/text/sharedEnums';
import type { WholesaleFilters } from '#/trade/wholesale/wholesaleService';

/** The filters for lists of wholesale documents. */
export interface WholesaleFilter {
  dateType: number;
  /** The name of the state; empty for all. */
  orderState: string;
  client: readonly Option[];
  /** The salesman. */
  clientEmployee?: Option<number>;
  itemNums: readonly Option<number>[];
}

/** The filters that a list can be opened with. */
export type WholesaleListParams = Partial<Pick<WholesaleFilter, 'dateType' | 'orderState'>>;

export const wholesaleFilter = ({
  dateType = PRESET.threeDays,
  orderState = '',
}: WholesaleListParams = {}): WholesaleFilter => ({
  dateType,
  orderState,
  client: [],
  clientEmployee: undefined,
  itemNums: [],
});

const pickSalesman = (value?: Option<number>) =>
  pickOption({
    title: $t({ defaultMessage: '选择销售员' }),
    value,
    fetch: async () =>
      (await getClientEmployees(getSession().user.branchNum)).map(({ employeeName, employeeNum }) => ({
        label: employeeName,
        value: employeeNum,
      })),
  });

/** Returns the fields of the filter. `further` are states beside pending and audited. */
export const wholesaleFilterFields = <Filter extends WholesaleFilter>(
  ...further: readonly Option[]
): FilterField<Filter>[] => [
  { key: 'dateType', type: 'radio', label: $t({ defaultMessage: '提交日期' }), group: dateTypes() },
  stateFieldOf('orderState', '', [
    { value: '制单', label: $t({ defaultMessage: '待审核' }) },
    { value: '审核', label: $t({ defaultMessage: '已审核' }) },
    ...further,
  ]),
  {
    key: 'client',
    type: 'multi-select',
    label: $t({ defaultMessage: '客户' }),
    group: ({ client }) => pickClients({ value: client }),
  },
  {
    key: 'clientEmployee',
    type: 'select',
    label: $t({ defaultMessage: '销售员' }),
    group: ({ clientEmployee }) => pickSalesman(clientEmployee),
  },
  {
    key: 'itemNums',
    type: 'multi-select',
    label: $t({ defaultMessage: '商品' }),
    group: ({ itemNums }) => goodsOptions(itemNums),
  },
];

/** The state of voided documents, for lists of documents that can be voided. */
export const voidedState = (): Option => ({ value: '作废', label: $t({ defaultMessage: '已作废' }) });

/** Returns the request for one page of a list. */
export function wholesaleQuery({ page, limit, keywords, filter }: DocumentQuery<WholesaleFilter>): WholesaleFilters {
  const { dateType, orderState, client, clientEmployee, itemNums } = filter;
  return {
    ...paging(page, limit),
    ...timesOf(dateType),
    dateType: '制单时间',
    orderState,
    orderFid: keywords,
    clientFid: client.map(({ value }) => value).join(','),
    regionNums: ownRegions(),
    operator: clientEmployee?.label,
    itemNums: itemNums.map(({ value }) => value),
  };
}
