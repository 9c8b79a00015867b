import type { Fields } from '../documents';
import type { KnownFields } from '../fields';
import type { World } from '../world';
import { variants } from './mallRecords';

/** What the activities of the mall have in common. */

export interface ActivityDeclaration {
  /** What a save may send besides the fields of every activity, … */
  fields: KnownFields;
  /** … and what may be sent while it runs. */
  running: KnownFields;
  /** What the form says besides; nobody keeps it. */
  form?: KnownFields;
  /** The name under which a read takes the id. */
  id?: 'id' | 'promotion_id';
  readBy?: 'POST';
  /** Its list is asked for with an empty list of types. */
  types?: true;
  /** One with a value in every field, as it is stored. */
  example: (world: World) => Fields;
  /** What its list tells about one. */
  listed?: (stored: Fields) => Fields;
  /** What becomes of a new one. */
  split?: (sent: Fields) => Fields[];
  /** What a read says besides, or in other words. */
  read?: (stored: Fields, world: World) => Fields;
}

const DAY = 86_400_000;
/** "YYYY-MM-DD HH:mm:ss", so many days from now. */
export const inDays = ({ time }: World, days: number, second: '00' | '59'): string => {
  const at = new Date(new Date(`${time().replace(' ', 'T')}Z`).getTime() + days * DAY);
  return `${at.toISOString().slice(0, 16).replace('T', ' ')}:${second}`;
};

const described = ({ id, variant, product, std_price }: ReturnType<typeof variants>[number]) => ({
  ...{ product_id: product.id, variant_id: id, product_name: product.name, show_name: product.name },
  ...{ variant, variant_name: variant, std_price, image_url: product.images?.[0]?.url ?? '' },
});

/** Goods as activities describe them. */
export const describedGoods = (world: World, ids: readonly number[] | null | undefined) =>
  variants(world)
    .filter(({ id }) => ids?.includes(id))
    .map(described);

/** What a line of goods may say. The goods picker fills most of it. */
export const LINE = [
  ...['product_id', 'variant_id', 'product_name', 'show_name', 'variant', 'variant_name', 'variant_barcode'],
  ...['std_price', 'lining_price', 'level2_price', 'level3_price', 'level4_price', 'price', 'max_amount'],
  ...['max_amount_per_order', 'order_limit_per_product', 'max_amount_per_customer', 'sold_amount'],
  ...['virtual_sold_amount', 'settings', 'state', 'image_url', 'new_product', 'show_time', 'hide', 'ratio'],
  ...['current_std_price', 'virtual_stock', 'start_sale_quantity', 'mix_product_id'],
  { images: ['id', 'url'], image: ['id', 'url'] },
] as const;

/** Goods that are sold at prices of their own, with a limit of each kind unless `own` says otherwise. */
export const sold = (world: World, own: Fields = {}) =>
  variants(world)
    .slice(0, 3)
    .map((variant, place) => ({
      ...described(variant),
      price: place + 1.5,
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
/** Two shops and a level, and one of each that the mall no longer lists. */
export const REACH = { branch_range_type: 'SELECTED', branch_ids: [911, 912, 999], member_levels: [1, 9] };
