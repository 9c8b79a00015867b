import { getSession } from '#/services/session/session';

/** Names a distribution centre: the account set, and the centre's number as a branch. */
export interface Warehouse {
  systemBookCode: string;
  dcBranchNum: number;
}

/** The centre that has this number as a branch of the user's account set. */
export const warehouseOf = (dcBranchNum: number): Warehouse => ({
  systemBookCode: getSession().user.bookCode,
  dcBranchNum,
});

let issued = 0;

/** The record with a key for lists, which the back office never sees. */
export const mapItemWithId = <Item extends object>(item: Item, _id?: string): Item & { _id: string } => {
  if (_id === undefined) issued += 1;
  return { ...item, _id: _id ?? String(issued) };
};
