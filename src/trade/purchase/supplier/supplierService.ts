import { afterLook, isGone, isListed, once } from '#/documents/takeOnce';
import { goodsLookups } from '#/services/goods/goodsLookups';
import { ownScope } from '#/services/goods/ownScope';
import { backOffice } from '#/services/http/calls';
import { $t } from '#/services/text/intl';
import type { SupplierRecord } from '#/trade/purchase/supplier/supplier';

const center = backOffice('/vireon-center/v2', 'content');
const EDIT = '供应商编辑';

const read = center.get<SupplierRecord | undefined, { supplierNum: number }>('/purchase/supplier/read');
/** Reads the whole record of a supplier for editing. Throws if it was deleted. */
export async function getSupplierShareInfo({ supplierNum }: { supplierNum: number }): Promise<SupplierRecord> {
  const supplier = await read({ supplierNum });
  if (!supplier) throw new Error($t({ defaultMessage: '供应商已被删除' }));
  return supplier;
}

const save = center.post<Partial<SupplierRecord> | undefined, SupplierRecord>('/basic/saveOrUpdateSupplier', {
  right: EDIT,
});
/** Returns the stored supplier with its number. */
export async function saveSupplier(supplier: SupplierRecord, branchNum: number): Promise<SupplierRecord> {
  const owned = { ...supplier, branchNum };
  return { ...owned, ...(await save(owned)) };
}

const remove = once(
  center.post<void, { branchNum: number; supplierNum: number }>('/basic/deleteSupplier', { right: '供应商删除' }),
  isGone(({ supplierNum }) => getSupplierShareInfo({ supplierNum })),
);
export const deleteSupplier = (branchNum: number, supplierNum: number) => remove({ branchNum, supplierNum });

/** Changes the password with which a supplier signs in. @public */
export const updateSupplierPassword = center.post<void, Record<string, unknown>>(
  '/quorix.vireon.supplier.user.changepassword',
);

/** Returns an unused code for a supplier of the type. */
export const getSupplierCode = center.get<string, string>((typeCode) => `/basic/getSupplierCode/${typeCode}`);

export interface SupplierTypeRecord {
  /** Can't be changed after the first save. */
  supplierCategoryCode: string;
  supplierCategoryName: string;
  supplierCategoryEnabled: boolean;
}
export const getSupplierTypes = center.getList<SupplierTypeRecord>('/basic/getSupplierType');

const saveType = center.post<void, SupplierTypeRecord & { add: boolean }>('/basic/saveSupplierType', { right: EDIT });
const isTypeListed = isListed(() => getSupplierTypes(), 'supplierCategoryCode', 'supplierCategoryName');
const addType = afterLook({
  name: 'supplierType',
  call: (type: SupplierTypeRecord) => saveType({ ...type, add: true }),
  look: isTypeListed,
});
export const saveSupplierType = (type: SupplierTypeRecord, add = false) =>
  add ? addType(type) : saveType({ ...type, add });
export const deleteSupplierType = once(
  center.post<void, SupplierTypeRecord>('/basic/deleteSupplierType', { right: EDIT }),
  async (type) => !(await isTypeListed(type)),
);

// Goods

export const { searchItems: searchSuppliedGoods, getItemByScan: getScannedSuppliedGoods } = goodsLookups({
  defaults: { queryInventory: true, queryItemImage: true },
  extra: 'posImageDTOS,itemTotalInventoryQty,itemInventoryQty,itemSaleTimeQty',
  fixed: ownScope,
  scanFixed: () => ({ queryInventory: true, queryItemImage: true, ...ownScope() }),
});
