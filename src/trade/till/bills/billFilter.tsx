import type { FilterField } from '#/components/filter/filterField';
import { getDuration } from '#/components/filter/getDuration';
import { PriceInterval, type PriceRange } from '#/components/filter/PriceInterval';
import { userOptions } from '#/components/picker/optionPickers';
import { pickOptions } from '#/components/picker/pickers';
import type { DocumentQuery } from '#/documents/DocumentList';
import { PRESET } from '#/services/dates/presets';
import { getSession } from '#/services/session/session';
import { $t } from '#/services/text/intl';
import { dateTypes, type Option, optionsOf } from '#/services/text/sharedEnums';
import {
  orderSaleChannelsOptions,
  orderSaleTypesOptions,
  orderTerminalTypesOptions,
} from '#/trade/till/bills/billOptions';
import { billStates, completeRange } from '#/trade/till/bills/posBill';
import type { PosBillQuery } from '#/trade/till/bills/posOrderService';
import { pickSalesStaff, pickTillPaymentTypes } from '#/trade/till/retailPickers';

export interface PosBillFilter {
  date: number;
  price: PriceRange;
  /** The type, the state and the source (online or offline) of the bills. Empty texts find all bills. */
  type: string;
  orderState: string;
  queryOffline: string;
  sortType: 'ASC' | 'DESC';
  /** One option at most. */
  payTypes?: Option<string>[];
  orderSoldBys?: Option<number>[];
  user?: Option<number>[];
  pos_machine_types?: Option[];
  order_sale_channel?: Option[];
  order_sale_type?: Option[];
}
export const usualBillFilter: PosBillFilter = {
  date: PRESET.threeDays,
  price: [],
  type: '',
  orderState: '',
  queryOffline: '',
  sortType: 'DESC',
};

const oneOf = (
  key: 'type' | 'orderState' | 'queryOffline',
  label: string,
  names: Record<string, string>,
): FilterField<PosBillFilter> => ({
  key,
  type: 'radio',
  label,
  group: [{ value: '', label: $t({ defaultMessage: '全部' }) }, ...optionsOf(names)],
});

type ManyOptions = 'pos_machine_types' | 'order_sale_channel' | 'order_sale_type';

const optionsField = (key: ManyOptions, title: string, all: () => Option[]): FilterField<PosBillFilter> => ({
  key,
  type: 'multi-select',
  label: title,
  group: ({ [key]: value }) => pickOptions({ title, value, fetch: async () => all() }),
});

/** The filter fields for bills of a branch. */
export const billFields = (branch: number | undefined): FilterField<PosBillFilter>[] => [
  { key: 'date', type: 'radio', label: $t({ defaultMessage: '结账日期' }), group: dateTypes() },
  {
    key: 'price',
    label: $t({ defaultMessage: '付款金额' }),
    render: ({ price }, change) => <PriceInterval value={price} onChange={change} />,
  },
  oneOf('type', $t({ defaultMessage: '销售类型' }), {
    SALE: $t({ defaultMessage: '销售' }),
    RETURN: $t({ defaultMessage: '退货' }),
  }),
  oneOf('orderState', $t({ defaultMessage: '单据状态' }), billStates()),
  oneOf('queryOffline', $t({ defaultMessage: '单据来源' }), {
    OFFLINE: $t({ defaultMessage: '线下' }),
    ONLINE: $t({ defaultMessage: '线上' }),
  }),
  {
    key: 'sortType',
    type: 'radio',
    label: $t({ defaultMessage: '结账时间排序' }),
    group: [
      { value: 'DESC', label: $t({ defaultMessage: '由近到远' }) },
      { value: 'ASC', label: $t({ defaultMessage: '由远到近' }) },
    ],
  },
  {
    key: 'payTypes',
    type: 'multi-select',
    label: $t({ defaultMessage: '支付方式' }),
    async group({ payTypes = [] }) {
      const value = payTypes.map(({ label }) => ({ payment_type_name: label }));
      const chosen = await pickTillPaymentTypes({ value, multiple: false });
      return chosen?.map(({ payment_type_name: name }) => ({ label: name, value: name }));
    },
  },
  {
    key: 'orderSoldBys',
    type: 'multi-select',
    label: $t({ defaultMessage: '销售员' }),
    async group({ orderSoldBys = [] }) {
      const value = orderSoldBys.map((each) => ({ ...each, employee_name: each.label, employee_num: each.value }));
      const chosen = await pickSalesStaff({ value, branch_nums: branch === undefined ? undefined : [branch] });
      return chosen?.map(({ employee_name, employee_num }) => ({ label: employee_name, value: employee_num }));
    },
  },
  {
    key: 'user',
    type: 'multi-select',
    label: $t({ defaultMessage: '收银员' }),
    group: ({ user }) =>
      userOptions(user, {
        branchNums: getSession()
          .user.branchs.map(({ branchNum }) => branchNum)
          .join(),
      }),
  },
  optionsField('pos_machine_types', $t({ defaultMessage: '终端类型' }), orderTerminalTypesOptions),
  optionsField('order_sale_channel', $t({ defaultMessage: '销售渠道' }), orderSaleChannelsOptions),
  optionsField('order_sale_type', $t({ defaultMessage: '订单类型' }), orderSaleTypesOptions),
];

const labelsOf = (chosen: readonly Option<unknown>[] = []) =>
  chosen.length ? chosen.map(({ label }) => label) : undefined;
const codesOf = (chosen: readonly Option[] = []) => chosen.map(({ value }) => value);

/** Returns the query for one page of a branch's bills. */
export function billQuery(
  branch: number,
  { page, limit, keywords, filter }: DocumentQuery<PosBillFilter>,
): PosBillQuery {
  return {
    branch_nums: [branch],
    dates: getDuration(filter.date),
    page_size: limit,
    page_number: page,
    keywords,
    sale_type: filter.type || undefined,
    state: filter.orderState || undefined,
    order_source: filter.queryOffline || undefined,
    payment_type: filter.payTypes?.[0]?.value,
    order_operators: labelsOf(filter.user),
    order_sold_bys: labelsOf(filter.orderSoldBys),
    payment_money: completeRange(filter.price),
    orders: [{ direction: filter.sortType, property: 'order_time' }],
    pos_machine_types: codesOf(filter.pos_machine_types),
    order_sale_channels: codesOf(filter.order_sale_channel),
    order_sale_types: codesOf(filter.order_sale_type),
  };
}
