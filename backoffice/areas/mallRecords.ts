import type {
  ProductVariant,
  VariantPrices,
  ZorvaneProduct,
  ZorvaneProductGroup,
  ZorvaneVariant,
} from '#/trade/mall/goods/zorvaneProduct';
import type { FolderEntry, GalleryPicture, MaterialFolder } from '#/trade/mall/media/zorvaneMediaService';
import type { ZorvaneBranch } from '#/trade/mall/store/zorvaneBranchService';
import { type Account, Refusal, worksAt } from '../area';
import { keptList } from '../keptList';
import { goods, type SeedGoods } from '../seed/goods';
import { isSoldInShops } from '../seed/mallOrders';
import { picture } from '../seed/pictures';
import type { World } from '../world';

/** Records that several mall areas share: groups, goods, and the prices of shops. */

/** Category codes begin with a zero, but ids are numbers, so a 1 is put in front. */
const groupId = (categoryCode: string): number => Number(`1${categoryCode}`);

export const productGroups = ({ categories }: World): ZorvaneProductGroup[] =>
  categories.map(({ categoryCode, categoryName, categoryParentCode }) => ({
    id: groupId(categoryCode),
    name: categoryName,
    parent_id: categoryParentCode ? groupId(categoryParentCode) : undefined,
  }));

/** Whether the mall also sells a product of the tills. */
const isSoldOnline = ({ itemNum, itemType }: SeedGoods): boolean => itemType === 1 && itemNum % 2 === 1;

/** A product of the mall, with fields that only the back office uses. */
export interface StoredProduct extends Omit<ZorvaneProduct, 'id' | 'name'> {
  id: number;
  name: string;
  code?: string;
  barcode?: string;
  stop_sale?: boolean;
  /** All shops sell from one stock. */
  variant_inventory?: boolean;
  /** The stock follows the tills. */
  synced?: boolean;
}

/**
 * Makes the library's record of a product of the tills. Goods sold by the kilogram get a variant of half a box, with a
 * picture of its own.
 */
export function toProduct(world: World, item: SeedGoods): StoredProduct {
  const { itemNum, itemName, itemSpec, itemCode, itemBarcode, itemUnit, itemRegularPrice, itemWeightFlag } = item;
  const group = productGroups(world).find(({ id }) => id === groupId(item.itemCategoryCode));
  const price = itemRegularPrice ?? 0;
  const variant = (place: number, name: string, ratio: number): ProductVariant => ({
    id: itemNum * 10 + place,
    name,
    ratio,
    weight: ratio,
    std_price: Math.round(price * ratio * 100) / 100,
    lining_price: null,
    level2_price: Math.round(price * ratio * 95) / 100,
    level3_price: null,
    level4_price: null,
    virtual_stock: 0,
    sold_amount: 0,
    start_sale_quantity: 1,
    multiplier: 1,
  });
  const box = { ...variant(1, '半箱', 5), image: { id: itemNum * 10, url: picture('箱', item.itemCategoryCode) } };
  return {
    id: itemNum,
    name: itemName,
    code: itemCode,
    barcode: itemBarcode,
    description: '',
    groups: group ? [{ id: group.id, name: group.name }] : [],
    labels: [],
    images: (item.posImageDTOS ?? []).map(({ posImageId, posImageUrl }) => ({ id: posImageId, url: posImageUrl })),
    weighting_flag: !!itemWeightFlag,
    variants: [variant(0, itemSpec || itemUnit || '份', 1), ...(itemWeightFlag ? [box] : [])],
    param: {
      ...{ enable_member_discount: true, enable_promotion_discount: true },
      ...{ enable_self_pick: true, enable_delivery: true, enable_express: true, express_template_id: 1 },
    },
    detail: '',
    app_detail: '',
    stop_sale: false,
  };
}

export const MALL_PRICES = ['std_price', 'lining_price', 'level2_price', 'level3_price', 'level4_price'] as const;

/** A store with its number at the tills, which only price orders show. */
export interface StoredStore extends ZorvaneBranch {
  code: string;
}

/** The stores that sell in the mall. */
export const mallStores = (world: World): StoredStore[] =>
  keptList(world, 'mall/stores', () =>
    world.branches
      .filter(({ branchRdc, branchType }) => !branchRdc && branchType !== '总部')
      .map(({ branchUserCenterId, branchName, branchNum }) => ({
        ...{
          id: branchUserCenterId,
          name: branchName,
          show_name: branchNum === 11 ? '人民路旗舰店' : '',
          code: String(branchNum),
        },
        ...{ enable: true, local_enable: true, closed: false, pick_types: ['SELF_PICK'] },
      })),
  );

/** Returns the mall stores that the user works for. */
export const ownStores = (account: Account, world: World): StoredStore[] =>
  mallStores(world).filter(({ code }) => worksAt(account, code));

export const shownStore = ({ code: _, ...store }: StoredStore): ZorvaneBranch => store;

/** Refuses accounts that don't work for all of these stores. */
export function checkStores(account: Account, world: World, ids: readonly unknown[]): void {
  const own = ownStores(account, world);
  if (!ids.every((id) => own.some((store) => store.id === Number(id))))
    throw new Refusal('您没有该门店的权限', 403, 403);
}

/** The goods library of the mall. Newer goods can be added to it. */
export const library = (world: World): StoredProduct[] =>
  keptList(world, 'mall/library', () =>
    world.goods
      .slice(0, goods.length)
      .filter(isSoldOnline)
      .map((item) => toProduct(world, item)),
  );

/** Goods of the tills that can be added to the library. */
export const candidates = (world: World): SeedGoods[] => {
  const known = new Set(library(world).map(({ id }) => id));
  return world.offered().filter(({ itemNum, itemType }) => itemType === 1 && !known.has(itemNum));
};

/** Mixed goods, which gather variants of others. */
export const mixedProducts = (world: World): StoredProduct[] =>
  keptList(world, 'mall/mixed', () => {
    const pears = library(world).filter(({ groups }) => groups.some(({ name }) => name === '梨'));
    const variants = pears.slice(0, 3).map(({ name, variants: [variant] }) => ({ ...variant!, product_name: name }));
    return [{ ...pears[0]!, id: 890_001, name: '梨任选', variants }];
  });

export function productOf(products: StoredProduct[], id: unknown): StoredProduct {
  const found = products.find((each) => each.id === Number(id));
  if (!found) throw new Refusal('商品不存在');
  return found;
}

/** Whether a product belongs to a group or to one below it. */
export function isInGroup(world: World, { groups }: StoredProduct, key: string | number | undefined): boolean {
  if (!key || key === 'all') return true;
  const parents = new Map(productGroups(world).map(({ id, parent_id }) => [id, parent_id]));
  return groups.some(({ id }) => {
    for (let at: number | null | undefined = id; at; at = parents.get(at)) if (at === Number(key)) return true;
    return false;
  });
}

/** All variants of the library, with their products. */
export const variants = (world: World): ZorvaneVariant[] => {
  const mixedOf = new Map(
    mixedProducts(world).flatMap((mixed) => mixed.variants.map(({ id }) => [id, mixed] as const)),
  );
  return library(world).flatMap(({ id, name, images, description, variant_inventory, code, barcode, variants: own }) =>
    own.map(({ id: variantId, name: variant, sold_amount, new_variant, multiplier, spec_code, ...rest }) => ({
      ...rest,
      id: variantId!,
      variant,
      code,
      barcode,
      product: { id, name, images, description, variant_inventory },
      mix_product_id: mixedOf.get(variantId)?.id ?? null,
      mix_product_name: mixedOf.get(variantId)?.name ?? null,
    })),
  );
};

/** The price, stock and state of a variant in one shop. */
interface ShopVariant extends VariantPrices {
  branch_id: number;
  variant_id: number;
  on_sale: boolean;
  inventory_amount: number;
}

/** Whether the shops sell a variant at first. */
export const isInShops = (variant_id: number): boolean =>
  goods.some((item) => item.itemNum === Math.floor(variant_id / 10) && isSoldInShops(item));

/** Returns a variant in a shop. At first a shop sells every second product, at the prices of the library. */
export function shopVariant(world: World, branch_id: number, variant_id: number): ShopVariant {
  const rows = keptList<ShopVariant>(world, 'mall/shop-variants');
  const known = rows.find((row) => row.branch_id === branch_id && row.variant_id === variant_id);
  if (known) return known;
  const { std_price, lining_price, level2_price, level3_price, level4_price } =
    library(world)
      .flatMap((goods) => goods.variants)
      .find(({ id }) => id === variant_id) ?? {};
  const on_sale = isInShops(variant_id);
  const fresh = {
    ...{ branch_id, variant_id, on_sale, inventory_amount: on_sale ? 20 : 0 },
    ...{ std_price, lining_price, level2_price, level3_price, level4_price },
  };
  rows.push(fresh);
  return fresh;
}

const FOLDERS: MaterialFolder[] = [
  { id: 1, name: '根目录' },
  { id: 2, name: '水果', parent_id: 1 },
  { id: 3, name: '节日', parent_id: 1 },
  { id: 4, name: '中秋', parent_id: 3 },
];

/** The company's own pictures, and those that the mall offers to all. Both lie in folders. */
export function materials(world: World): { folders: MaterialFolder[]; resources: GalleryPicture[] } {
  const pictures = world.goods.slice(0, 80).map(({ itemNum, itemName, posImageDTOS }, place) => ({
    id: itemNum,
    name: itemName,
    url: posImageDTOS?.[0]?.posImageUrl ?? '',
    folder_id: place < 60 ? 2 : place < 70 ? 1 : 4,
  }));
  return { folders: keptList(world, 'mall/folders', () => FOLDERS), resources: pictures };
}

export const entryOf = ({ id, name, url }: GalleryPicture): FolderEntry => ({ id, name, url, is_folder: false });
