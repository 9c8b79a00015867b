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

/** The parameters for the editor of an application. */
export interface OpenedApplication {
  item: NewProductApplication;
  settingParams: ProductSettingParams;
  /** The request templates of the shops. */
  requestTemplates: RequestTemplateRecord[];
  /** The application is locked for this visit. The screen has to call `unlockApplication` when it closes. */
  locked?: boolean;
}

const listed = <Row>(record: Row | undefined): Row[] => (record ? [record] : []);

/** Returns a reply of the goods centre in the form for editors and screens. */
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

/**
 * Adds the record of the supplier, as some replies only contain its number. Supermarkets choose their supplier
 * elsewhere.
 */
export async function withProductSupplier<Item extends ProductRecord>(item: Item): Promise<Item> {
  const { store_item_supplier_dto: relation } = item;
  if (isSupermarket() || !relation?.supplier_num || relation.supplier_read_dto) return item;
  const supplier_read_dto = await readSupplier(relation.supplier_num);
  return supplier_read_dto ? { ...item, store_item_supplier_dto: { ...relation, supplier_read_dto } } : item;
}

/**
 * Opens an application from the list, and locks it if the user can change it. Throws if another user has opened it.
 * After any failure the lock is removed.
 */
export async function openProductApplication(row: ApplicationRow): Promise<OpenedApplication> {
  const { apply_positem_fid: applyId, apply_positem_state_code: state } = row;
  const locked = state === PosItemStatus.AUDITING && (mayInBase(EDIT_APPLICATIONS) || mayInBase(AUDIT_APPLICATIONS));
  if (locked) await lockApplication(applyId);
  try {
    const settings = getProductBaseParameters();
    const [item, settingParams, requestTemplates] = await Promise.all([
      readProductApplication(applyId, settings),
      settings,
      getVioRequestTemplateList(),
    ]);
    return { item, settingParams: settingParams ?? {}, requestTemplates, locked };
  } catch (error) {
    if (locked) unlockApplication(applyId);
    throw error;
  }
}

/** Reads an application for its editor. The settings may still be loading. */
export async function readProductApplication(
  applyId: number,
  settings: ProductSettingParams | Promise<ProductSettingParams>,
): Promise<NewProductApplication> {
  const [stored, settingParams] = await Promise.all([getNewProductApplicationById(applyId), settings]);
  if (!stored) throw new Error($t({ defaultMessage: '未查询到相关商品' }));
  const item = applicationIn(stored, settingParams ?? {});
  return item.apply_positem_state_code === PosItemStatus.AUDITING ? withProductSupplier(item) : item;
}
