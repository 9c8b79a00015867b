import type { StorehouseRecord } from '#/services/branch/branches';
import { newOrder } from '#/services/documents/orderFields';
import type { GoodsRecord, LotRecord } from '#/services/goods/records';
import { packUnit } from '#/services/goods/units';
import { getSession } from '#/services/session/session';
import type { BranchFields } from '#/services/session/user';
import type { AssembleSplitOrder } from '#/trade/production/assembly/assembleSplit';
import { kitMembersOf } from '#/trade/production/assembly/assembleSplitDocument';
import {
  countsAssisted,
  createAssembleSplitLine,
  getAssembleSplitGoods,
  stockPrice,
} from '#/trade/production/assembly/assembleSplitService';
import { computeQuantities } from '#/trade/production/assembly/kitMoney';

/** A kit to assemble or to split, with its lot if it has one. */
export interface ChosenKit {
  goods: GoodsRecord;
  lotItem?: LotRecord;
}

interface NewOrders {
  assembleSplitType: AssembleSplitOrder['assembleSplitType'];
  branch: Pick<BranchFields, 'branchNum' | 'branchName'>;
  storehouse: Pick<StorehouseRecord, 'storehouseNum' | 'storehouseName'>;
  kits: readonly ChosenKit[];
}

/** Returns an order for one kit, with the goods that it consists of. */
async function createOrder(
  { assembleSplitType, branch, storehouse }: NewOrders,
  { goods, lotItem }: ChosenKit,
): Promise<AssembleSplitOrder> {
  const { user, setting } = getSession();
  const { branchNum, branchName } = branch;
  const { storehouseNum, storehouseName } = storehouse;
  const posItemKits = kitMembersOf(goods);
  const members = posItemKits
    ? await getAssembleSplitGoods({
        offset: 0,
        limit: 100_000_000,
        itemNumString: posItemKits.map(({ kitItemNum }) => kitItemNum).join(','),
        branchNum,
        storehouseNum,
      })
    : [];
  const isAssisted = countsAssisted(goods, setting);
  const { itemUseUnit, itemUseRate } = packUnit(goods, isAssisted ? 'Assist' : undefined);
  return computeQuantities({
    ...newOrder,
    assembleSplitType,
    branchNum,
    branchName,
    storehouseNum,
    storehouseName,
    orderCreator: user.userName,
    orderAuditor: user.userName,
    itemNum: goods.itemNum,
    itemName: goods.itemName,
    itemBarcode: goods.itemBarcode,
    itemUnit: goods.itemUnit,
    itemCostMode: goods.itemCostMode,
    assembleSplitUseUnit: itemUseUnit,
    assembleSplitUseRate: itemUseRate,
    assembleSplitUseAmount: 1,
    assembleSplitAmount: itemUseRate,
    ...(isAssisted && { assembleSplitAssistUnit: itemUseUnit }),
    assembleSplitLotNumber: lotItem?.lotNumber,
    assembleSplitPrice: stockPrice(goods, lotItem),
    itemInventoryQty: goods.itemInventoryQty,
    posItemKits,
    details: members.map((item) => createAssembleSplitLine({ item })),
  });
}

/** Returns an order for each kit. They are created one after the other. */
export async function createOrders(wanted: NewOrders): Promise<AssembleSplitOrder[]> {
  const orders: AssembleSplitOrder[] = [];
  for (const kit of wanted.kits) orders.push(await createOrder(wanted, kit));
  return orders;
}
