import type { StorehouseRecord } from '#/services/branch/branches';
import { $t } from '#/services/text/intl';
import type { Option } from '#/services/text/sharedEnums';
import { type CountingTask, goodsOfTask, type ListedTask } from '#/trade/stock/count/countingTaskService';
import { chosenFilters, filterFlags, type LeftOut } from '#/trade/stock/count/leftOutGoods';
import type { CheckOrderScope, StockTakingOrder } from '#/trade/stock/count/stockTaking';

type Place = Pick<StorehouseRecord, 'storehouseNum' | 'storehouseName'>;

/** The data of a new order before the count begins. */
export interface CountHeader
  extends Place,
    Pick<StockTakingOrder, 'checkOrderUnit' | 'checkOrderScope' | 'checkOrderSnapshot'> {
  mission?: ListedTask;
  /** The goods of the task; undefined until they are read. */
  itemNums?: number[];
  category: NonNullable<StockTakingOrder['category']>;
  departments: string[];
  /** Chosen by the user or set by a task. Otherwise those of the last order apply. */
  filters?: Option<LeftOut>[];
}

export const placeOf = (storehouse: Place | undefined): Place => ({
  storehouseNum: storehouse?.storehouseNum ?? 0,
  storehouseName: storehouse?.storehouseName ?? '',
});

export const newHeader = (storehouse: Place | undefined): CountHeader => ({
  ...placeOf(storehouse),
  checkOrderUnit: '库存单位',
  checkOrderScope: '单品盘点',
  checkOrderSnapshot: false,
  itemNums: [],
  category: [],
  departments: [],
});

/** Returns the header with the place, the range and the unit of a task. Without a task only the goods are reset. */
export function withMission(header: CountHeader, mission: ListedTask | undefined): CountHeader {
  if (!mission) return { ...header, mission, itemNums: [] };
  const { storehouseNum, storehouseName, checkOrderUnit, checkOrderScope } = mission;
  return {
    ...header,
    mission,
    storehouseNum,
    storehouseName,
    checkOrderUnit,
    checkOrderScope: checkOrderScope === '自定义盘点' ? '自定义盘点' : '单品盘点',
    checkOrderSnapshot: false,
    itemNums: undefined,
  };
}

/** Adds the goods and filters that only the whole task has, unless another task was chosen since. */
export function withMissionGoods(header: CountHeader, read: CountingTask): CountHeader {
  if (header.mission?.checkOrderMissionFid !== read.checkOrderMissionFid) return header;
  const { checkOrderExtendParam } = read;
  return {
    ...header,
    itemNums: goodsOfTask(read),
    filters: checkOrderExtendParam ? chosenFilters(checkOrderExtendParam) : header.filters,
  };
}

/** Returns why the header is incomplete. */
export function objection({ checkOrderScope, category, departments }: CountHeader): string | undefined {
  if (checkOrderScope === '类别盘点' && !category.length) return $t({ defaultMessage: '请选择商品类别' });
  if (checkOrderScope === '部门盘点' && !departments.length) return $t({ defaultMessage: '请选择盘点部门' });
  return undefined;
}

/** Returns the fields of the order from its header. */
export function countOrderFields(header: CountHeader, filters: readonly Option<LeftOut>[]): Partial<StockTakingOrder> {
  const { mission, departments, category, filters: _chosen, ...fields } = header;
  const isScope = (scope: CheckOrderScope) => header.checkOrderScope === scope;
  const codes = isScope('类别盘点') ? category.map(({ categoryCode }) => categoryCode) : undefined;
  return {
    ...fields,
    category: codes && category,
    checkOrderExtendParam: {
      ...filterFlags(filters),
      itemCategoryCodes: isScope('部门盘点') ? departments : codes,
    },
    checkOrderMissionFid: mission?.checkOrderMissionFid,
    checkOrderDepartments: isScope('部门盘点') ? departments.join(',') : undefined,
  };
}

/** Returns the options with the storehouse of the task, which may be missing in the list. */
export function storehouseOptions(storehouses: readonly Place[], { storehouseNum, storehouseName }: Place) {
  const options = storehouses.map((each) => ({ value: each.storehouseNum, label: each.storehouseName }));
  const isKnown = !storehouseNum || options.some(({ value }) => value === storehouseNum);
  return isKnown ? options : [...options, { value: storehouseNum, label: storehouseName }];
}
