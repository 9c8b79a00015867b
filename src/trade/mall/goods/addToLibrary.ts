import { once } from '#/documents/takeOnce';
import { askEach } from '#/services/http/askEach';
import type { GroupSetting } from '#/trade/mall/goods/GroupModal';
import { ALL_ROWS } from '#/trade/mall/goods/zorvaneBranchProductService';
import type { MallProductRow } from '#/trade/mall/goods/zorvaneProduct';
import { newProductAdd, newProductsPage } from '#/trade/mall/goods/zorvaneProductService';

/** Goods of the back office that are added to the library. */
interface Joining {
  goods: readonly MallProductRow[];
  /** Absent where the user wasn't asked about groups. */
  setting?: GroupSetting;
  newProduct1: boolean;
}

/** Sends the groups only where goods are added to them. */
const filing = ({ enable, groups, sync_category_group }: GroupSetting) => ({
  sync_category_group,
  ...(enable && { group_ids: groups.map(({ id }) => id) }),
});

const isStillOutside = async ({ id, name }: MallProductRow): Promise<boolean> => {
  const asked = { ...ALL_ROWS, name_or_code_or_barcode: name };
  return (await newProductsPage({ ...asked, enable: true, delete_flag: true })).some((found) => found.id === id);
};

export const addToLibrary = once<Joining, void>(
  ({ goods, setting, newProduct1 }) =>
    newProductAdd({ ids: goods.map(({ id }) => id), ...(setting && filing(setting)) }, newProduct1),
  async ({ goods }) => !(await askEach(goods, isStillOutside)).includes(true),
);
