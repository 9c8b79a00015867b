import { PRESET } from '#/services/dates/presets';
import { $t } from '#/services/text/intl';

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
export const dateOf = ({ tab }: ToDoContext): number => PRESET.today + tab;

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
