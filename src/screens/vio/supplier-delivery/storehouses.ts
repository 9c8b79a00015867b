import { readStorehouses, type StorehouseRecord } from '#/services/branch/branches';

export const isNoGarage = ({ enableGarage }: StorehouseRecord): boolean => !enableGarage;

/** Goods are ordered into the storehouses of others: whether the user works there doesn't matter. */
export const allStorehouses = {
  name: 'storehouses of a branch',
  read: (branchNum: number): Promise<StorehouseRecord[]> => readStorehouses(branchNum),
};

/** Where a centre books what the supplier brings to a store. */
export const isForBooking = ({ enableGarage, storehouseEnableStorage }: StorehouseRecord): boolean =>
  !enableGarage && !storehouseEnableStorage;
