import dayjs from 'dayjs';
import type { Attempt } from '#/services/documents/orderFields';
import { serverNow } from '#/services/http/serverClock';
import type { MallOption } from '#/services/mall/mall';
import { mallRight, may } from '#/services/rights/may';
import { $t } from '#/services/text/intl';
import {
  PRICE_FIELDS,
  type PriceField,
  type VariantPrices,
  type ZorvaneVariant,
} from '#/trade/mall/goods/zorvaneProduct';
import type { MallMedia } from '#/trade/mall/media/uploads';

/** The parts of an offer that an order changes, in every shop and for every line. */
export type PriceScope = 'STD_PRICE' | 'LINING_PRICE' | 'LEVEL2_PRICE' | 'LEVEL3_PRICE' | 'LEVEL4_PRICE' | 'IS_SALE';
/** Goods are put on sale and priced, or taken off sale. */
export type PriceOrderType = 'ON_SALE' | 'OFF_SALE';

type OldPrices = Partial<Record<`old_${PriceField}`, number | null>>;

export interface ProductVariantBranchOrderDetail extends VariantPrices, OldPrices {
  detail_num?: number;
  variant_id: number;
  product_id: number;
  product_name?: string;
  variant?: string;
  variant_key?: string;
  barcode?: string;
  code?: string;
  image?: MallMedia | null;
  weight?: number;
  ratio?: number;
  /** All shops sell from one stock, which isn't set here. */
  variant_inventory?: boolean;
  /** The stock that every shop gets. */
  inventory_amount?: number;
}

/** A line of the unfinished order. */
export interface MallPriceLine extends ProductVariantBranchOrderDetail {
  product_name: string;
  /** The prices that the user has set. The others are those of the variant, and change with the shops. */
  typed: PriceField[];
}

/** The unfinished order. */
export interface MallPriceOrder {
  type: PriceOrderType;
  effective_type: 'IMMEDIATE' | 'DELAY';
  /** "YYYY-MM-DD HH:mm" */
  effective_time: string;
  branches: MallOption[];
  scopes: PriceScope[];
  memo: string;
  details: MallPriceLine[];
  attempt?: Attempt;
}

export interface PriceOrderBody extends Pick<MallPriceOrder, 'type' | 'effective_type' | 'scopes'> {
  effective_time?: string;
  memo?: string;
  /** The ids of the shops. */
  branches: number[];
  details: ProductVariantBranchOrderDetail[];
}

export interface PriceKind {
  scope: PriceScope;
  title: string;
  /** Absent for putting goods on sale. */
  field?: PriceField;
}

const priceKinds = (): PriceKind[] => [
  { scope: 'STD_PRICE', field: 'std_price', title: $t({ defaultMessage: '标准售价' }) },
  { scope: 'LINING_PRICE', field: 'lining_price', title: $t({ defaultMessage: '划线价' }) },
  { scope: 'LEVEL2_PRICE', field: 'level2_price', title: $t({ defaultMessage: '售价2' }) },
  { scope: 'LEVEL3_PRICE', field: 'level3_price', title: $t({ defaultMessage: '售价3' }) },
  { scope: 'LEVEL4_PRICE', field: 'level4_price', title: $t({ defaultMessage: '售价4' }) },
  { scope: 'IS_SALE', title: $t({ defaultMessage: '上架数量' }) },
];

export const mayAdjustMallPrices = (): boolean => may(mallRight('商品调价单-调价'));
export const mayShelve = (): boolean => may(mallRight('商品调价单-上下架'));

/** The changes that the user may make by an order, in the order in which they are sent. */
export const ownKinds = (): PriceKind[] =>
  priceKinds().filter(({ field }) => (field ? mayAdjustMallPrices() : mayShelve()));

type Scoped = Pick<MallPriceOrder, 'type'> & { scopes?: PriceScope[]; id?: string };
/** What an order changes. A saved order shows all its changes to every user. */
export const chosenKinds = ({ type, scopes = [], id }: Scoped): PriceKind[] =>
  type === 'ON_SALE' ? (id ? priceKinds() : ownKinds()).filter(({ scope }) => scopes.includes(scope)) : [];

export const noPriceOrder: MallPriceOrder = {
  type: 'ON_SALE',
  effective_type: 'IMMEDIATE',
  effective_time: '',
  branches: [],
  scopes: [],
  memo: '',
  details: [],
};

export const newPriceOrder = (): MallPriceOrder => {
  const [first, another] = ownKinds();
  return {
    ...noPriceOrder,
    effective_time: dayjs(serverNow()).add(1, 'day').format('YYYY-MM-DD 00:00'),
    // With several kinds of changes, the user has to choose.
    scopes: first && !another ? [first.scope] : [],
  };
};

/** A line for a variant, at the prices that it has. */
export function newPriceLine({ id, product, image, ...variant }: ZorvaneVariant): MallPriceLine {
  const prices = PRICE_FIELDS.flatMap((field) => [
    [field, variant[field] ?? null],
    [`old_${field}`, variant[field] ?? null],
  ]);
  return {
    variant_id: id,
    product_id: product.id,
    product_name: product.name,
    variant: variant.variant,
    variant_key: variant.variant_key,
    barcode: variant.barcode,
    code: variant.code,
    image: image?.url ? image : product.images?.[0],
    weight: variant.weight,
    ratio: variant.ratio,
    variant_inventory: product.variant_inventory,
    typed: [],
    ...Object.fromEntries(prices),
  };
}

const without = (line: MallPriceLine, fields: readonly string[]): MallPriceLine => ({
  ...line,
  ...Object.fromEntries(fields.map((field) => [field, undefined])),
});
const untyped = ({ typed }: MallPriceLine): PriceField[] => PRICE_FIELDS.filter((field) => !typed.includes(field));

/** Removes prices that the user hasn't set, as they differ between several shops. */
export const forSeveralShops = (line: MallPriceLine): MallPriceLine => without(line, untyped(line));
/** Removes prices that the user hasn't set, and the old prices, as both differ at other shops. */
export const forOtherShops = (line: MallPriceLine): MallPriceLine =>
  without(
    forSeveralShops(line),
    PRICE_FIELDS.map((field) => `old_${field}`),
  );

/** The line with which a variant is added. The prices of the library apply to no shop, so several shops have none. */
export const beginLine = (shops: readonly unknown[], variant: ZorvaneVariant): MallPriceLine =>
  shops.length === 1 ? newPriceLine(variant) : forSeveralShops(newPriceLine(variant));

/** The prices that a line changes although the user hasn't set them. */
export const pricesLeft = (order: Scoped, line: MallPriceLine): PriceField[] =>
  untyped(line).filter((field) => chosenKinds(order).some((kind) => kind.field === field));

const asksAmount = ({ field }: PriceKind, { variant_inventory }: MallPriceLine): boolean =>
  !field && !variant_inventory;
/** Whether a change has no value yet. All prices except the standard one may be empty. */
const isMissing = (kind: PriceKind, line: MallPriceLine): boolean => {
  if (!kind.field) return asksAmount(kind, line) && line.inventory_amount === undefined;
  const price = line[kind.field];
  return price === undefined || (price === null && kind.field === 'std_price');
};

/** Whether the save reads the price, as it does for a single shop where the user hasn't set it. */
const isReadLater = ({ branches }: MallPriceOrder, { field }: PriceKind, line: MallPriceLine): boolean =>
  branches.length === 1 && !!field && line[field] === undefined && !line.typed.includes(field);

/** The changes without a value. They would remove the price in every shop, or set the stock to 0. */
export const missingIn = (order: MallPriceOrder, line: MallPriceLine): PriceKind[] =>
  chosenKinds(order).filter((kind) => isMissing(kind, line) && !isReadLater(order, kind, line));

/** A line as it is sent: the goods, and the changed prices with the old ones. */
function lineBody({ typed: _, inventory_amount, ...line }: MallPriceLine, place: number, kinds: readonly PriceKind[]) {
  const others = PRICE_FIELDS.filter((field) => !kinds.some((kind) => kind.field === field));
  const left = new Set<string>(others.flatMap((field) => [field, `old_${field}`]));
  return {
    ...(Object.fromEntries(Object.entries(line).filter(([name]) => !left.has(name))) as typeof line),
    ...(kinds.some(({ scope }) => scope === 'IS_SALE') && { inventory_amount: inventory_amount ?? 0 }),
    detail_num: place + 1,
  };
}

/** The order as it is sent. Its lines hold only the prices that change. */
export function priceOrderBody(order: MallPriceOrder): PriceOrderBody {
  const { type, effective_type, effective_time, branches, memo, details } = order;
  const kinds = chosenKinds(order);
  return {
    type,
    effective_type,
    effective_time: dayjs(effective_type === 'DELAY' ? effective_time : serverNow()).format('YYYY-MM-DD HH:mm:ss'),
    branches: branches.map(({ value }) => value),
    scopes: kinds.map(({ scope }) => scope),
    memo,
    details: details.map((line, place) => lineBody(line, place, kinds)),
  };
}
