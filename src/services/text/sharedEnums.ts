import { PRESET } from '#/services/dates/presets';
import { $t } from '#/services/text/intl';

/** An option of a filter or picker. Options are built when a screen uses them, in the current language. */
export interface Option<Value = string> {
  value: Value;
  label: string;
}

/** Returns the options for a table of names. */
export const optionsOf = <Value extends string>(names: Readonly<Record<Value, string>>): Option<Value>[] =>
  Object.entries<string>(names).map(([value, label]) => ({ value: value as Value, label }));

export const valuesOf = <Value>(options: readonly Option<Value>[]): Value[] => options.map(({ value }) => value);

/** The data with which the home page opens a to-do: the index of the chosen period, and the user's branch. */
interface ToDoContext {
  tab: number;
  branch: { label: string; value: number };
}

export interface ToDoType {
  label: string;
  /** The name of the kind in the counts of the back office. */
  value: string;
  /** Returns the parameters of the list. */
  params: (context: ToDoContext) => object;
}

/** The first period tab is "today", the fourth date preset. */
const dateOf = ({ tab }: ToDoContext): number => PRESET.today + tab;

/** The to-dos of the home page by the route of their list. "#params" distinguishes two with the same route. */
export const toDoTypes = (): Map<string, ToDoType> =>
  new Map<string, ToDoType>([
    [
      'vio/transfer-out-orders/orders',
      {
        label: $t({ defaultMessage: '未审核调出单' }),
        value: '调出单',
        params: (at) => ({ state: 1, date: dateOf(at) }),
      },
    ],
    [
      'vio/purchase-order/orders',
      {
        label: $t({ defaultMessage: '未审核采购订单' }),
        value: '采购订单',
        params: (at) => ({ state: 1, date: dateOf(at), branch: at.branch }),
      },
    ],
    [
      'vio/request-orders/orders',
      {
        label: $t({ defaultMessage: '未审核要货单' }),
        value: '要货单',
        params: (at) => ({ state: 1, date: dateOf(at), branches: [at.branch] }),
      },
    ],
    [
      'whs/wholesale-orders/orders',
      {
        label: $t({ defaultMessage: '未审核批发订单' }),
        value: '批发订单',
        params: (at) => ({ orderState: '制单', dateType: dateOf(at) }),
      },
    ],
    [
      'retail/pos-price-adjustment/orders',
      {
        label: $t({ defaultMessage: '未审核调价单' }),
        value: '调价单',
        params: (at) => ({ state: 1, date: dateOf(at), branchNums: at.branch.value }),
      },
    ],
    [
      'vio/transfer-in-orders/orders',
      {
        label: $t({ defaultMessage: '未审核调入单' }),
        value: '调入单',
        params: (at) => ({ state: 1, date: dateOf(at), branchNums: at.branch.value }),
      },
    ],
    [
      'vio/purchase-order/orders#params',
      {
        label: $t({ defaultMessage: '未收货的采购单' }),
        value: '未收货的采购单',
        params: (at) => ({ receiveState: '未收货', date: dateOf(at), branch: at.branch }),
      },
    ],
    [
      'vio/transfer-out-orders/orders#params',
      {
        label: $t({ defaultMessage: '未调入的调出单' }),
        value: '未调入的调出单',
        params: (at) => ({ outInState: 0, date: dateOf(at), branchNums: at.branch.value }),
      },
    ],
    [
      'vio/receive-orders/orders#params',
      {
        label: $t({ defaultMessage: '未审核的收货单' }),
        value: '未审核的收货单',
        params: (at) => ({ state: 1, date: dateOf(at), branchNums: at.branch.value }),
      },
    ],
    [
      'vio/inventory-warranty/list',
      { label: $t({ defaultMessage: '保质期待处理' }), value: '保质期', params: () => ({}) },
    ],
    [
      'vio/transfer-confirm/orders',
      {
        label: $t({ defaultMessage: '未处理的门店调出单' }),
        value: '未处理的门店调出单',
        params: (at) => ({ date: dateOf(at), outInState: 4, outBranchNotRdc: 1, type: 1 }),
      },
    ],
  ]);

/** Date presets of list filters. */
export const dateTypes = (): Option<number>[] => [
  { value: PRESET.threeDays, label: $t({ defaultMessage: '最近三天' }) },
  { value: PRESET.week, label: $t({ defaultMessage: '最近一周' }) },
  { value: PRESET.month, label: $t({ defaultMessage: '最近一月' }) },
  { value: PRESET.today, label: $t({ defaultMessage: '今日' }) },
  { value: PRESET.thisWeek, label: $t({ defaultMessage: '本周' }) },
  { value: PRESET.thisMonth, label: $t({ defaultMessage: '本月' }) },
  { value: PRESET.lastMonth, label: $t({ defaultMessage: '上月' }) },
  { value: PRESET.thisQuarter, label: $t({ defaultMessage: '本季' }) },
  { value: PRESET.lastQuarter, label: $t({ defaultMessage: '上季' }) },
];

/** The last three days, the last week and the last month. */
export const recentDateTypes = (): Option<number>[] => dateTypes().slice(0, 3);

/** Date presets of list filters, also for coming days. */
export const dateTypesComplex = (): Option<number>[] => {
  const presets = dateTypes();
  const ahead = [
    { value: PRESET.tomorrow, label: $t({ defaultMessage: '明天' }) },
    { value: PRESET.dayAfterTomorrow, label: $t({ defaultMessage: '后天' }) },
  ];
  return [...presets.slice(0, 4), ...ahead, ...presets.slice(4)];
};

export const withdrawStates = () => ({
  WITHDRAWING: $t({ defaultMessage: '提现中' }),
  SUCCESS: $t({ defaultMessage: '提现成功' }),
  FAILED: $t({ defaultMessage: '提现失败' }),
});

/** How a data block is drawn. */
export enum DataBlockType {
  Rect = 1,
  Line = 2,
  Big = 3,
}

/** Kinds of goods by code. */
export const itemTypes = (): Record<number, string> => ({
  1: $t({ defaultMessage: '标准商品' }),
  4: $t({ defaultMessage: '组合商品' }),
  5: $t({ defaultMessage: '非库存商品' }),
  6: $t({ defaultMessage: '制单组合' }),
  8: $t({ defaultMessage: '自定义组合' }),
  9: $t({ defaultMessage: '成分商品' }),
  10: $t({ defaultMessage: '分级商品' }),
});

/** Kinds of goods by code, as the wholesale service names them. */
export const whsItemTypes = (): Record<number, string> => ({
  ...itemTypes(),
  1: $t({ defaultMessage: '标准' }),
  2: $t({ defaultMessage: '含多特性' }),
  3: $t({ defaultMessage: '标识码' }),
  7: $t({ defaultMessage: '制单拆分' }),
  11: $t({ defaultMessage: '原料商品' }),
});

export const orderStatusTypes = (): Record<number, string> => ({
  [-1]: $t({ defaultMessage: '未执行' }),
  0: $t({ defaultMessage: '执行成功' }),
  1: $t({ defaultMessage: '执行中' }),
  2: $t({ defaultMessage: '执行失败' }),
});

/** The groups of requisition goods. */
export enum ReplenishForm {
  Category,
  Template,
  Department,
  Supplier,
  Brand,
  MainSupplier,
}

/** Banks by their codes at the payment channels. */
export const BANK_CODE_MAP: Option[] = [
  // biome-ignore-start lint/plugin: banks keep their names.
  { value: 'ICBC', label: '中国工商银行' },
  { value: 'ABC', label: '中国农业银行' },
  { value: 'BOC', label: '中国银行' },
  { value: 'CCB', label: '中国建设银行' },
  { value: 'BOCOM', label: '交通银行' },
  { value: 'PSBC', label: '中国邮政储蓄银行' },
  { value: 'CMB', label: '招商银行' },
  { value: 'CITIC', label: '中信银行' },
  { value: 'CEB', label: '中国光大银行' },
  { value: 'HXB', label: '华夏银行' },
  { value: 'CMBC', label: '中国民生银行' },
  { value: 'CGB', label: '广发银行' },
  { value: 'PAB', label: '平安银行' },
  { value: 'CIB', label: '兴业银行' },
  { value: 'SPDB', label: '浦发银行' },
  { value: 'CZBANK', label: '浙商银行' },
  { value: 'CBHB', label: '渤海银行' },
  { value: 'HFB', label: '恒丰银行' },
  { value: 'BOB', label: '北京银行' },
  { value: 'SHBANK', label: '上海银行' },
  { value: 'JSBANK', label: '江苏银行' },
  { value: 'NJCB', label: '南京银行' },
  { value: 'NBBANK', label: '宁波银行' },
  { value: 'HZCB', label: '杭州银行' },
  // biome-ignore-end lint/plugin: banks keep their names.
];
