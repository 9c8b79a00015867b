import { readStorehouses, type StorehouseRecord } from '#/services/branch/branches';

export const isNoGarage = ({ enableGarage }: StorehouseRecord): boolean => !enableGarage;

/** Goods are ordered for storehouses of other branches, so the user needn't work there. */
export const allStorehouses = {
  name: 'storehouses of a branch',
  read: (branchNum: number): Promise<StorehouseRecord[]> => readStorehouses(branchNum),
};

/** Whether a centre can book deliveries to stores in this storehouse. */
export const isForBooking = ({ enableGarage, storehouseEnableStorage }: StorehouseRecord): boolean =>
  !enableGarage && !storehouseEnableStorage;
