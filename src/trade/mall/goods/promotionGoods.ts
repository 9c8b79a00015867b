import { pickLastFrom } from '#/components/picker/pickFrom';
import type { VariantPrices, ZorvaneVariant } from '#/trade/mall/goods/zorvaneProduct';
import type { MallMedia, MediaAddress } from '#/trade/mall/media/uploads';

/** A variant in an activity or in mixed goods. Each kind adds its own settings. */
export interface ZorvanePromotionGoods extends VariantPrices {
  product_id: number;
  variant_id: number;
  product_name: string;
  show_name?: string;
  variant?: string;
  variant_name?: string;
  variant_barcode?: string;
  /** Some stored lines hold this instead of `std_price`. */
  current_std_price?: number;
  /** The price in the activity. */
  price?: number | null;
  /** The stock of the activity. */
  max_amount?: number | null;
  max_amount_per_order?: number | null;
  order_limit_per_product?: number | null;
  max_amount_per_customer?: number | null;
  settings?: Record<string, unknown>;
  state?: string;
  images?: MallMedia[];
  image_url?: string;
  /** Pictures that the activity shows instead of those of the library. */
  show_images?: MediaAddress[];
  image?: MallMedia | null;
  new_product?: boolean;
  show_time?: boolean;
  hide?: boolean;
  ratio?: number;
  virtual_stock?: number | null;
  start_sale_quantity?: number;
  mix_product_id?: number | null;
}

/** Makes a line for a picked variant. */
export function handleSelectGood(picked: ZorvaneVariant): ZorvanePromotionGoods {
  const { id, product, variant, barcode, image, std_price } = picked;
  return {
    product_id: product.id,
    product_name: product.name,
    show_name: product.name,
    variant_id: id,
    variant,
    variant_name: variant,
    variant_barcode: barcode,
    std_price,
    price: std_price,
    max_amount: 999,
    max_amount_per_order: null,
    order_limit_per_product: null,
    max_amount_per_customer: null,
    settings: {},
    state: '',
    images: product.images,
    image_url: image?.url,
    image,
    new_product: true,
    show_time: false,
    hide: false,
    ratio: picked.ratio,
    lining_price: picked.lining_price,
    level2_price: picked.level2_price,
    level3_price: picked.level3_price,
    level4_price: picked.level4_price,
    virtual_stock: picked.virtual_stock,
    start_sale_quantity: picked.start_sale_quantity || 1,
    mix_product_id: picked.mix_product_id,
  };
}

/** The variants that can't be ticked. */
export interface PickLimits {
  disabledIds?: readonly number[];
  /** Variants that already belong to mixed goods. */
  mixDisabled?: boolean;
  /** With `mixDisabled`: the mixed goods that are being edited, whose own variants stay free. */
  mixProductId?: number;
}

/** A line of the caller, which may have any other fields. */
export type PickedGoods = { variant_id: number };

export const isSameVariant = (one: PickedGoods, other: PickedGoods): boolean => one.variant_id === other.variant_id;

/** Variants of mixed goods can't join others, and variants without a product can't join anything. */
export const isDisabled = (
  { id, product, mix_product_id }: ZorvaneVariant,
  { disabledIds = [], mixDisabled = false, mixProductId }: PickLimits,
): boolean =>
  !product.id || (mixDisabled ? !!mix_product_id && mix_product_id !== mixProductId : disabledIds.includes(id));

/**
 * Lets the user tick variants of the mall. Returns passed lines as they were. A line that is unticked and ticked again
 * is new, so the caller merges the result with its own lines.
 */
export const pickPromotionGoods = async <Line extends PickedGoods>(
  params: { value: readonly Line[] } & PickLimits,
): Promise<(Line | ZorvanePromotionGoods)[] | undefined> => {
  const last = await pickLastFrom<[(Line | ZorvanePromotionGoods)[]]>(
    'zorvane/zorvane-fulldiscount-promotion/goods',
    params,
  );
  return last?.[0];
};
