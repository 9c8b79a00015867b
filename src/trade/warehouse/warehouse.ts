import { getSession } from '#/services/session/session';

/** Identifies a distribution centre by account set and branch number. */
export interface Warehouse {
  systemBookCode: string;
  dcBranchNum: number;
}

/** Returns the centre with this branch number in the user's account set. */
export const warehouseOf = (dcBranchNum: number): Warehouse => ({
  systemBookCode: getSession().user.bookCode,
  dcBranchNum,
});

let issued = 0;

/** Returns the record with a key for lists. The key isn't sent. */
export const mapItemWithId = <Item extends object>(item: Item, _id?: string): Item & { _id: string } => {
  if (_id === undefined) issued += 1;
  return { ...item, _id: _id ?? String(issued) };
};
