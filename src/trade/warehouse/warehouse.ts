/** Names a distribution centre: the account set, and the centre's number as a branch. */
export interface Warehouse {
  systemBookCode: string;
  dcBranchNum: number;
}

let issued = 0;

/** The record with a key for lists, which the back office never sees. */
export const mapItemWithId = <Item extends object>(item: Item, _id?: string): Item & { _id: string } => {
  if (_id === undefined) issued += 1;
  return { ...item, _id: _id ?? String(issued) };
};
