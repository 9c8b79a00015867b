import { type MallOption, type MallPaging, mall } from '#/services/mall/mall';
import { mallRight } from '#/services/rights/may';
import { $t } from '#/services/text/intl';
import type {
  MallProductRow,
  ZorvaneProduct,
  ZorvaneProductGroup,
  ZorvaneProductLabel,
  ZorvaneStockDetail,
  ZorvaneVariant,
} from '#/trade/mall/goods/zorvaneProduct';

// Groups and categories

const WITHOUT_COUNTS = { write: () => ({ is_count: false }) };
export const getProductGroups = mall.getList<ZorvaneProductGroup>('product.group.find', WITHOUT_COUNTS);

export interface GroupOption extends MallOption {
  parent_id?: number | null;
}
export const getGroupsValue = async (): Promise<GroupOption[]> =>
  (await getProductGroups()).map(({ id, name, parent_id }) => ({ value: id, label: name, parent_id }));

export const getLabelsValue = mall.getList<MallOption>('product.label.find', {
  write: () => ({ is_count: false, name: '' }),
  read: (labels: ZorvaneProductLabel[]) => labels.map(({ id, name }) => ({ value: id, label: name })),
});

/** The categories of the back office, for goods that aren't in the library yet. */
export const getProductCategory = mall.getList<ZorvaneProductGroup>('product.category.find');

interface ZorvaneMerchant {
  new_product_center?: boolean;
  new_product_center2?: boolean;
}
const getZorvaneMerchant = mall.get<ZorvaneMerchant>('merchant.read', { read: (found = {}) => found });

/** How the company keeps its goods, which decides what can be changed here, and by which calls. */
export interface CatalogueMode {
  /** Variants are added and removed in the mall. */
  oldProduct: boolean;
  /** The goods centre saves and adds goods, and gives specification codes. */
  newProduct1: boolean;
}
const catalogueMode = ({ new_product_center, new_product_center2 }: ZorvaneMerchant): CatalogueMode => ({
  oldProduct: !new_product_center2,
  newProduct1: !!new_product_center,
});
export const getCatalogueMode = async (): Promise<CatalogueMode> => catalogueMode(await getZorvaneMerchant());

// Goods of the library

/** Adds missing lists. Fails for a deleted product, which has no record. */
const withLists = (product: Partial<ZorvaneProduct>): ZorvaneProduct => ({
  ...product,
  groups: product.groups ?? [],
  labels: product.labels ?? [],
  images: product.images ?? [],
  variants: product.variants ?? [],
});
/** How calls read a product by its id. */
export const READS_PRODUCT = { write: (id: number) => ({ id }), read: withLists };

export const getProductDetails = mall.get<ZorvaneProduct, number>('productnew.read', READS_PRODUCT);

interface ProductQuery extends MallPaging {
  /** The key of a group. */
  group_id?: string;
  category_id?: string;
  name_or_code_or_barcode?: string;
  enable?: boolean;
  /** True for goods of the back office that aren't in the library yet. */
  delete_flag?: boolean;
  query_sold_amount?: boolean;
}
export const newProductsPage = mall.postList<MallProductRow, ProductQuery>('productnew.page');

interface VariantQuery extends MallPaging {
  /** The key of a group. */
  group_id?: string;
  name_or_code_or_barcode?: string;
  enable?: boolean;
  /** With the one shop whose prices are wanted. */
  variant_branch_hidden?: boolean;
  branch_id?: number | null;
}
/** Reads variants of the mall. A variant whose product was deleted is named by its id, and can't be chosen. */
export const getProducts = mall.postList<ZorvaneVariant, VariantQuery>('variant.page', {
  read: (variants: ZorvaneVariant[]) =>
    variants.map((each) => ({
      ...each,
      product: each.product ?? { id: 0, name: $t({ defaultMessage: '商品{id}' }, { id: String(each.id) }) },
    })),
});

export const ADD_GOODS = mallRight('商城商品库-新增');
export const EDIT_GOODS = mallRight('商城商品库-编辑');
const adds = { right: ADD_GOODS };
const edits = { right: EDIT_GOODS };

interface Addition {
  /** Of the goods of the back office. */
  ids: number[];
  sync_category_group?: boolean;
  group_ids?: number[];
}
const addToCentre = mall.post<void, Addition>('productwithcenter.add', adds);
const addToMall = mall.post<void, Addition>('productnew.add', adds);
export const newProductAdd = (goods: Addition, newProduct1: boolean): Promise<void> =>
  newProduct1 ? addToCentre(goods) : addToMall(goods);

const syncCentre = mall.post<void>('productwithcenter.sync', adds);
const syncMall = mall.post<void>('product.sync', adds);
export const newProductSync = (newProduct1: boolean): Promise<void> => (newProduct1 ? syncCentre() : syncMall());

/** Reads the specification code from which new variants are numbered. */
export const readMaxCode = mall.get<number | undefined>('productwithcenter.readmaxspeccode');

/** A product as it is saved, with the ids of its groups and labels beside them. */
export interface ProductBody extends ZorvaneProduct {
  group_ids: number[];
  label_ids: number[];
}
export const saveProducts = mall.post<void, ProductBody>('productnew.save', edits);
export const newCenterSaveProducts = mall.post<void, ProductBody>('productwithcenter.save', edits);

// Total stock, over all shops

export const inventoryOrderDetailInit = mall.postList<ZorvaneStockDetail, { variant_ids: number[] }>(
  'variant.inventoryorderdetail.init',
  {
    // Goods that never had a total stock come without numbers.
    read: (rows: ZorvaneStockDetail[]) =>
      rows.map((row) => ({
        ...row,
        inventory_amount: row.inventory_amount ?? 0,
        inventory_lock_amount: row.inventory_lock_amount ?? 0,
      })),
  },
);

interface StockOrder {
  details: (Omit<ZorvaneStockDetail, 'inventory_amount' | 'variant_inventory'> & { amount: number })[];
  effective_type: string;
  type: string;
  name: string;
  memo: string;
}
export const inventoryOrderSave = mall.post<void, StockOrder>('variant.inventoryorder.save', edits);
export const enableInventorySave = mall.post<void, { enable: boolean; product_ids: number[] }>(
  'variant.inventory.enable',
  edits,
);

// Synchronised stock and prices

type Given = Record<string, unknown>;
/** Stores how the stock of goods is synchronised. @public */
export const syncInventorySave = mall.post<void, Given>('syncinventory.setting.save', edits);
/** Checks whether the prices of goods are synchronised. @public */
export const checkSyncPrice = mall.post<unknown, Given>('product.issyncprice');
/** Sets the prices in the stores to those of the variants. @public */
export const sycnPriceWithVariant = mall.post<void, Given>('productvariantbranch.syncpricewithvariant', edits);
