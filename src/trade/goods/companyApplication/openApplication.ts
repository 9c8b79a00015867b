import { isSupermarket } from '#/services/session/productLine';
import { $t } from '#/services/text/intl';
import { AUDIT_APPLICATIONS, EDIT_APPLICATIONS, mayInBase } from '#/trade/goods/company/baseRights';
import type { ProductRecord, ProductSettingParams, RequestTemplateRecord } from '#/trade/goods/company/companyGoods';
import {
  getProductBaseParameters,
  getVioRequestTemplateList,
  readSupplier,
} from '#/trade/goods/company/newGoodsInfoService';
import {
  type ApplicationRow,
  type NewProductApplication,
  PosItemStatus,
  type StoredApplication,
} from '#/trade/goods/companyApplication/application';
import { lockApplication, unlockApplication } from '#/trade/goods/companyApplication/applicationLock';
import { getNewProductApplicationById } from '#/trade/goods/companyApplication/newProductApplicationService';

/** What the editor of an application is opened with. */
export interface OpenedApplication {
  item: NewProductApplication;
  settingParams: ProductSettingParams;
  /** What shops order by. */
  requestTemplates: RequestTemplateRecord[];
  /** The application is held for this visit. Whoever closes it gives it back with `unlockApplication`. */
  locked?: boolean;
}

const listed = <Row>(record: Row | undefined): Row[] => (record ? [record] : []);

/** The answer of the goods centre as editors and screens hold it. */
export function applicationIn(
  stored: StoredApplication,
  { property_list = [] }: Pick<ProductSettingParams, 'property_list'> = {},
): NewProductApplication {
  const { spec_list, tags, material_libraries, extended_property_list, ...record } = stored;
  return {
    ...record,
    item_brand: listed(stored.item_brand),
    item_department: listed(stored.item_department),
    item_category: listed(stored.item_category),
    item_spec_list: spec_list ?? [],
    item_tag_relations: (tags ?? []).map((item_tag) => ({ item_tag })),
    material_library_relations: (material_libraries ?? []).map((picture) => ({
      id: picture.id,
      material_library: picture,
    })),
    extended_property_relation_list: (extended_property_list ?? []).flatMap(({ id, value, property }) => {
      const item_extended_property = property ?? property_list.find((each) => each.id === id);
      return item_extended_property ? [{ id, item_extended_property, property_value: value }] : [];
    }),
  };
}

/** The record with that of its supplier, which some answers only number. Supermarkets choose theirs elsewhere. */
export async function withProductSupplier<Item extends ProductRecord>(item: Item): Promise<Item> {
  const { store_item_supplier_dto: relation } = item;
  if (isSupermarket() || !relation?.supplier_num || relation.supplier_read_dto) return item;
  const supplier_read_dto = await readSupplier(relation.supplier_num);
  return supplier_read_dto ? { ...item, store_item_supplier_dto: { ...relation, supplier_read_dto } } : item;
}

/**
 * Opens an application of the list, under its lock where the user could change it. Refuses one that somebody else has
 * open. Whatever fails, the lock is given back.
 */
export async function openProductApplication(row: ApplicationRow): Promise<OpenedApplication> {
  const { apply_positem_fid: applyId, apply_positem_state_code: state } = row;
  const locked = state === PosItemStatus.AUDITING && (mayInBase(EDIT_APPLICATIONS) || mayInBase(AUDIT_APPLICATIONS));
  if (locked) await lockApplication(applyId);
  try {
    return { ...(await readProductApplication(applyId)), locked };
  } catch (error) {
    if (locked) unlockApplication(applyId);
    throw error;
  }
}

/** Reads an application for its editor. */
export async function readProductApplication(applyId: number): Promise<OpenedApplication> {
  const [stored, settingParams, requestTemplates] = await Promise.all([
    getNewProductApplicationById(applyId),
    getProductBaseParameters(),
    getVioRequestTemplateList(),
  ]);
  if (!stored) throw new Error($t({ defaultMessage: '未查询到相关商品' }));
  const item = applicationIn(stored, settingParams ?? {});
  const isPending = item.apply_positem_state_code === PosItemStatus.AUDITING;
  return {
    item: isPending ? await withProductSupplier(item) : item,
    settingParams: settingParams ?? {},
    requestTemplates,
  };
}
