import type { RouteName } from '#/services/navigation/routes';
import { product } from '#/services/numbers/round';
import { useSession } from '#/services/session/session';
import type { User } from '#/services/session/user';
import { $t } from '#/services/text/intl';
import type { PurchaseOrderQuery, PurchaseOrderRow } from '#/trade/purchase/order/purchaseService';
import type { DeliveryLine } from '#/trade/purchase/supplierDelivery/supplierDelivery';

export const DELIVERY_EDIT = '供应商直送单编辑';
export const DELIVERY_AUDIT = '供应商直送单审核';
export const DELIVERY_VOID = '供应商直送单作废';
/** The right to see prices in lists and while ordering. */
export const DELIVERY_PRICE = '直送单收货单价查询';

export const DELIVERY_MAKING = 1;
export const DELIVERY_AUDITED = 2;
export const DELIVERY_RECEIVED = 3;
export const DELIVERY_VOIDED = 7;

interface Role {
  /** The state of orders that this role changes or receives. Other orders aren't locked. */
  worksOn: number;
  /** The right, text and screen for a new order of this role. */
  begin: { right: string; text: () => string; route: RouteName };
  /** The right to see the money of the lines. */
  priceRight: string;
  /** Returns the price per use unit. */
  priceOf: (line: DeliveryLine) => number;
  /** Returns the filter for the listed orders. `receivers` are the receiving branches chosen in the filter. */
  scope: (user: User, receivers: string | undefined, orderState: number) => PurchaseOrderQuery;
  /** The money of a listed order, and the total money of all orders found. */
  money: (row: PurchaseOrderRow) => number | undefined;
  totalMoney: (row: PurchaseOrderRow) => number | undefined;
}

/** A distribution centre orders and audits at purchase prices; a store receives at transfer prices. */
const ROLES = {
  centre: {
    worksOn: DELIVERY_MAKING,
    begin: {
      right: DELIVERY_EDIT,
      text: () => $t({ defaultMessage: '新建供应商直送单' }),
      route: 'vio/supplier-delivery/preselect',
    },
    priceRight: DELIVERY_PRICE,
    priceOf: ({ itemUsePrice }) => itemUsePrice || 0,
    scope: ({ branchs }, receivers, orderState) => ({
      branchNums: branchs.map(({ branchNum }) => branchNum).join(','),
      receiveBranchNums: receivers,
      orderState,
    }),
    money: ({ purchaseOrderMoney }) => purchaseOrderMoney,
    totalMoney: ({ purchaseOrderTotalMoney }) => purchaseOrderTotalMoney,
  },
  store: {
    worksOn: DELIVERY_AUDITED,
    begin: {
      right: DELIVERY_AUDIT,
      text: () => $t({ defaultMessage: '新增直送单收货' }),
      route: 'vio/supplier-delivery/branch-preselect',
    },
    priceRight: '调入价查看',
    priceOf: ({ itemUseRate, itemTransferPrice }) => product(itemUseRate || 0, itemTransferPrice || 0),
    scope: ({ branchNum }) => ({ receiveBranchNums: branchNum, orderState: DELIVERY_AUDITED }),
    money: ({ purchaseOrderTransferTotalMoney }) => purchaseOrderTransferTotalMoney,
    totalMoney: ({ purchaseTransferTotalMoney }) => purchaseTransferTotalMoney,
  },
} satisfies Record<string, Role>;

export type RoleName = keyof typeof ROLES;

export const roleNameOf = ({ branchRdc }: Pick<User, 'branchRdc'>): RoleName => (branchRdc ? 'centre' : 'store');
export const roleOf = (user: Pick<User, 'branchRdc'>): Role => ROLES[roleNameOf(user)];
export const useRole = (): Role => useSession(({ user }) => roleOf(user));
