import { getSession } from '#/services/session/session';
import type { ReturnRules, StoreBaskets } from '#/trade/warehouse/basketReturn/basketReturn';
import {
  basketInventoryListInventory,
  paramInventory,
  readBasketApplyEnableDriverConfirmDTO,
} from '#/trade/warehouse/basketReturn/basketReturnService';
import { findCentreClient, resolveCentre } from '#/trade/warehouse/logisticsService';
import { warehouseOf } from '#/trade/warehouse/warehouse';

async function readStock(storeNum: number, dcBranchNum: number): Promise<StoreBaskets> {
  const client = await findCentreClient(storeNum, dcBranchNum);
  if (!client.wmsClientNum) return { client, baskets: [] };
  const clientNums = [client.wmsClientNum];
  return { client, baskets: await basketInventoryListInventory({ ...warehouseOf(dcBranchNum), clientNums }) };
}

/** Returns the rules of a centre. Those that it hasn't set are left out, so that the earlier ones stay. */
async function readRules(dcBranchNum: number): Promise<ReturnRules> {
  const centre = warehouseOf(dcBranchNum);
  const [driver, stock] = await Promise.all([readBasketApplyEnableDriverConfirmDTO(centre), paramInventory(centre)]);
  return {
    ...(driver && { needsDriver: driver.enable }),
    ...(stock && { staysInStock: stock.notAllowNegativeInventory }),
  };
}

/** Returns the baskets that a store can return to the centre that supplies it. */
export async function findStoreBaskets(storeNum: number): Promise<StoreBaskets> {
  const centreNum = await resolveCentre(storeNum);
  const [stock, rules] = await Promise.all([readStock(storeNum, centreNum), readRules(centreNum)]);
  return { ...stock, rules };
}

/** Returns the baskets that a store can return to the user's own centre, which never takes more than the store has. */
export const findOwnBaskets = async (storeNum: number): Promise<StoreBaskets> => ({
  ...(await readStock(storeNum, getSession().user.centerBranchNum)),
  rules: { staysInStock: true },
});
