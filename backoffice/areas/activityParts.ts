import { before } from '../clock';
import type { Fields } from '../documents';
import type { KnownFields } from '../fields';
import { GROUP_GOODS, groupPrice } from '../seed/mallOrders';
import type { World } from '../world';
import { isInShops, variants } from './mallRecords';

/** Declarations that all kinds of mall activities share. */

export interface ActivityDeclaration {
  /** Fields of a save, besides those of every activity. */
  fields: KnownFields;
  /** Fields of a save while the activity runs. */
  running: KnownFields;
  /** Fields that only the form needs. They may be sent, but aren't stored. */
  form?: KnownFields;
  /** The name of the id when an activity is read. */
  id?: 'id' | 'promotion_id';
  readBy?: 'POST';
  /** The query of its list needs an empty list of types. */
  types?: true;
  /** Returns a stored activity with a value in every field. */
  example: (world: World) => Fields;
  /** Returns the fields that its list has. */
  listed?: (stored: Fields) => Fields;
  /** The names of the fields of its rows, besides those of every activity. */
  inList?: readonly string[];
  /** Returns the activities that one new activity is stored as. */
  split?: (sent: Fields) => Fields[];
  /** Returns the fields that a read adds or changes. */
  read?: (stored: Fields, world: World) => Fields;
}

/** The given time of day, `days` from now. */
export const inDays = ({ clock }: World, days: number, time = '00:00:00'): string => before(clock(), -days, time);
export const END_OF_DAY = '23:59:59';

const described = ({ id, variant, product, std_price }: ReturnType<typeof variants>[number]) => ({
  ...{ product_id: product.id, variant_id: id, product_name: product.name, show_name: product.name },
  ...{ variant, variant_name: variant, std_price, image_url: product.images?.[0]?.url ?? '' },
});

/** Returns goods as they are described by activities that have one offer for all of them. */
export const describedGoods = (world: World, ids: readonly number[] | null | undefined) =>
  variants(world)
    .filter(({ id }) => ids?.includes(id))
    .map((each) => {
      const { show_name: _, variant_name: __, ...line } = described(each);
      return { ...line, variant_barcode: each.barcode };
    });

/** The fields of a line of goods. The goods picker fills most of them. */
export const LINE = [
  ...['product_id', 'variant_id', 'product_name', 'show_name', 'variant', 'variant_name', 'variant_barcode'],
  ...['std_price', 'lining_price', 'level2_price', 'level3_price', 'level4_price', 'price', 'max_amount'],
  ...['max_amount_per_order', 'order_limit_per_product', 'max_amount_per_customer', 'sold_amount'],
  ...['virtual_sold_amount', 'settings', 'state', 'image_url', 'new_product', 'show_time', 'hide', 'ratio'],
  ...['current_std_price', 'virtual_stock', 'start_sale_quantity', 'mix_product_id'],
  { images: ['id', 'url'], image: ['id', 'url'] },
] as const;

/** Lines of goods for a fifth less, with a limit of each kind unless `own` says otherwise. */
export const sold = (world: World, own: Fields = {}, names = GROUP_GOODS.GROUPCHAIN) =>
  names
    // Users may have renamed them.
    .flatMap((name) => variants(world).find(({ id, product }) => product.name.startsWith(name) && isInShops(id)) ?? [])
    .map((variant, place) => ({
      ...described(variant),
      price: groupPrice(variant.std_price!),
      max_amount: 100,
      sold_amount: place * 7,
      virtual_sold_amount: 30,
      max_amount_per_order: 2,
      order_limit_per_product: 3,
      max_amount_per_customer: null,
      ...own,
    }));

const LABELS = ['新客', '常客', '宝妈'];
export const withNames = (ids: number[] | undefined) =>
  ids?.map((label_id) => ({ label_id, label_name: LABELS[label_id - 1] }));

export const labelsWithNames = ({ marked_member_labels }: Fields) => ({
  marked_member_labels: withNames(marked_member_labels),
});
export const REACH = { branch_range_type: 'SELECTED', branch_ids: [911, 912, 921], member_levels: [1, 2] };
