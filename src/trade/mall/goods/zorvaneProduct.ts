import type { MallMedia } from '#/trade/mall/media/uploads';

export interface ZorvaneProductGroup {
  id: number;
  name: string;
  /** Absent, null or 0 for a group at the top. */
  parent_id?: number | null;
}

export interface ZorvaneProductLabel {
  id: number;
  name: string;
}

export const PRICE_FIELDS = ['std_price', 'lining_price', 'level2_price', 'level3_price', 'level4_price'] as const;
export type PriceField = (typeof PRICE_FIELDS)[number];
/** What one variant costs, in yuan. The struck-through price and the levels may be empty. */
export type VariantPrices = Partial<Record<PriceField, number | null>>;

/** A variant within its goods record. */
export interface ProductVariant extends VariantPrices {
  /** Null in a save for a variant that was added in the editor. */
  id: number | null;
  /** Added in the editor. */
  new_variant?: boolean;
  /** The names under which the variant was sent. After a lost reply it may be stored under any of them. */
  sent_as?: readonly string[];
  name: string;
  /** In mixed goods: the product that the variant belongs to. */
  product_name?: string;
  spec_code?: string;
  ratio?: number;
  /** In kilograms. */
  weight?: number;
  image?: MallMedia | null;
  /** Added to the sold quantity that buyers see. */
  virtual_stock?: number | null;
  sold_amount?: number | null;
  start_sale_quantity?: number;
  /** The quantity is a multiple of this. */
  multiplier?: number;
}

/** How goods are sold, delivered and sold in advance. */
export interface ProductParam {
  enable_member_discount?: boolean;
  enable_promotion_discount?: boolean;
  disable_coupon_discount?: boolean;
  disable_point_deduction?: boolean;
  disable_point_present?: boolean;
  enable_negative_inventory?: boolean;
  /** After the goods are weighed, the difference in price is refunded or charged. */
  enable_balance?: boolean;
  package_fee_type?: 'NONE' | 'FIXED' | 'NUMBER';
  package_fee?: number;
  /** "YYYY-MM-DD HH:mm:ss". At most one of these three fields is used. */
  self_pick_time?: string | null;
  self_pick_days?: number | null;
  self_pick_hours?: number | null;
  disable_self_pick_paid_allow_refund?: boolean;
  enable_sellout_self_pick?: boolean;
  enable_self_pick?: boolean;
  enable_delivery?: boolean;
  enable_weight_fee?: boolean;
  enable_express?: boolean;
  express_template_id?: number | null;
  spec_groups?: readonly unknown[];
}

/** Goods of the mall's library, as they are stored. Mixed goods have the same fields. */
export interface ZorvaneProduct {
  id?: number;
  name?: string;
  description?: string;
  groups: ZorvaneProductGroup[];
  labels?: ZorvaneProductLabel[];
  images: MallMedia[];
  video?: MallMedia | null;
  /** Sold by weight. */
  weighting_flag?: boolean;
  variants: ProductVariant[];
  param?: ProductParam;
  /** The page that buyers see, as HTML. */
  detail?: string | null;
  /** JSON text of `{ poster }`: the blocks of a page that was made in the app. */
  app_detail?: string;
}

/** Goods in a list. */
export interface MallProductRow {
  id: number;
  name: string;
  images?: MallMedia[];
  variants?: { id: number; name: string }[];
  min_std_price?: number;
  max_std_price?: number;
  stop_sale?: boolean;
  // Of goods of the back office that aren't in the library yet
  code?: string;
  barcode?: string;
  basic_unit?: string;
}

/** A variant with its product, to pick it and to set prices. */
export interface ZorvaneVariant extends VariantPrices {
  id: number;
  product: {
    /** 0 when the product was deleted. */
    id: number;
    name: string;
    images?: MallMedia[];
    description?: string;
    /** All shops sell from one stock. */
    variant_inventory?: boolean;
  };
  variant?: string;
  variant_key?: string;
  code?: string;
  barcode?: string;
  image?: MallMedia | null;
  ratio?: number;
  weight?: number;
  virtual_stock?: number | null;
  start_sale_quantity?: number;
  /** The mixed goods that it belongs to. */
  mix_product_id?: number | null;
  mix_product_name?: string | null;
}

/** The total stock of one variant, over all shops. */
export interface ZorvaneStockDetail {
  product_id: number;
  variant_id: number;
  variant: string;
  inventory_amount: number;
  inventory_lock_amount: number;
  inventory_useful_amount: number;
  variant_inventory: boolean;
}
