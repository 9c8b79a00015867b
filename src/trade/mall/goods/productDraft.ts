import dayjs from 'dayjs';
import { byKey, isSameRecord, layOver, type Moments } from '#/services/documents/changes';
import type { MallOption } from '#/services/mall/mall';
import type { ProductParam, ProductVariant, ZorvaneProduct } from '#/trade/mall/goods/zorvaneProduct';
import type { ProductBody } from '#/trade/mall/goods/zorvaneProductService';
import { blocksIn, isHtml, type PosterBlock, posterHtml, withKeys, withoutKeys } from '#/trade/mall/poster/poster';

/** When goods of a pre-sale can be fetched: at a fixed time, or days or hours after the order. */
type PreSale = 'time' | 'day' | 'hour';

export interface ParamDraft extends ProductParam {
  enable_self_pick_days: boolean;
  self_pick_type: PreSale;
  express_template?: MallOption;
}

/** Goods in their editor. New variants have a negative id until they are stored. */
export interface ProductDraft extends ZorvaneProduct {
  param: ParamDraft;
  old_variants: ProductVariant[];
  /** The page was made elsewhere. */
  is_html: boolean;
  poster: PosterBlock[];
}

export function openProduct(stored: ZorvaneProduct, templates: readonly MallOption[]): ProductDraft {
  const param = stored.param ?? {};
  const { self_pick_days: days, self_pick_hours: hours, self_pick_time: time } = param;
  return {
    ...stored,
    variants: stored.variants.map((each) => ({ ...each, start_sale_quantity: each.start_sale_quantity || 1 })),
    old_variants: stored.variants,
    is_html: isHtml(stored.detail ?? ''),
    poster: withKeys(blocksIn(stored.app_detail)),
    param: {
      ...param,
      package_fee_type: param.package_fee_type ?? 'NONE',
      self_pick_type: days ? 'day' : hours ? 'hour' : 'time',
      enable_self_pick_days: !!days || !!hours || !!time,
      self_pick_time: time ? dayjs(time).format('YYYY-MM-DD HH:mm') : undefined,
      self_pick_days: days || null,
      self_pick_hours: hours || null,
      express_template: templates.find(({ value }) => value === param.express_template_id),
    },
  };
}

/** What is sent for an unused value: library goods leave it out, mixed goods send null. */
type None = undefined | null;

/** The record as it is sent, once its pictures are stored. */
export function productBody(draft: ProductDraft, none: None): ProductBody {
  const { param } = draft;
  const poster = withoutKeys(draft.poster);
  const isTouched = !isSameRecord(poster, withoutKeys(blocksIn(draft.app_detail)));
  const inForce = (type: PreSale) => param.enable_self_pick_days && param.self_pick_type === type;
  const sentParam = {
    ...param,
    self_pick_days: (inForce('day') && param.self_pick_days) || 0,
    self_pick_hours: (inForce('hour') && param.self_pick_hours) || 0,
    self_pick_time: inForce('time') && param.self_pick_time ? `${param.self_pick_time}:00` : none,
    package_fee: param.package_fee_type === 'NONE' ? null : (param.package_fee ?? 0),
    enable_weight_fee: !!param.enable_delivery && !!param.enable_weight_fee,
    express_template_id: param.enable_express ? param.express_template?.value : none,
  };
  // The page is sent only if it was edited here, so that changes made elsewhere stay.
  const page = isTouched && {
    app_detail: poster.length ? JSON.stringify({ poster }) : '',
    detail: poster.length ? posterHtml(poster) : '',
  };
  const record = {
    ...draft,
    group_ids: draft.groups.map(({ id }) => id),
    label_ids: (draft.labels ?? []).map(({ id }) => id),
    variants: draft.variants.map(({ sent_as: _, ...each }) => (each.new_variant ? { ...each, id: null } : each)),
    param: sentParam,
    ...page,
  };
  return { ...record, poster } as ProductBody;
}

/** Returns the specification code of the next new variant: the first free one from the given code on. */
function nextSpecCode(variants: readonly ProductVariant[], maxCode: number | undefined): string {
  if (!maxCode) return '';
  let code = maxCode;
  for (const _ of variants) if (variants.some(({ spec_code }) => spec_code === String(code))) code += 1;
  return String(code);
}

export const newVariant = (variants: readonly ProductVariant[], maxCode?: number): ProductVariant => ({
  id: Math.min(0, ...variants.map(({ id }) => id ?? 0)) - 1,
  new_variant: true,
  name: '',
  spec_code: nextSpecCode(variants, maxCode),
  ratio: 1,
  weight: 1,
  lining_price: 0,
  std_price: 0,
  level2_price: null,
  level3_price: null,
  level4_price: null,
  virtual_stock: null,
  sold_amount: null,
  start_sale_quantity: 1,
  multiplier: 1,
});

/** Notes the names of new variants before they are sent. */
export const markSent = (variants: readonly ProductVariant[]): ProductVariant[] =>
  variants.map((each) => (each.new_variant ? { ...each, sent_as: [...(each.sent_as ?? []), each.name] } : each));

type ProductStates = Moments<ProductDraft>;

/** Gives new variants the ids that a save without a reply has given them. */
function withStored(variants: readonly ProductVariant[], { opened, held, now }: ProductStates): ProductVariant[] {
  const made = new Map([...held.variants, ...now.variants].map((each) => [each.id, each]));
  for (const { id } of opened.variants) made.delete(id);
  return variants.map((own) => {
    const { new_variant, name, sent_as = [], spec_code } = own;
    const stored = [...made.values()].find(
      (each) =>
        new_variant &&
        !each.new_variant &&
        [name, ...sent_as].includes(each.name) &&
        (spec_code ?? '') === (each.spec_code ?? ''),
    );
    if (!stored) return own;
    made.delete(stored.id);
    const { id, sold_amount } = stored;
    return { ...own, id, sold_amount, new_variant: undefined, sent_as: undefined };
  });
}

function mergeVariants(states: ProductStates): ProductVariant[] {
  const variantsIn = ({ variants }: ProductDraft) => withStored(variants, states);
  const [opened, now] = [variantsIn(states.opened), variantsIn(states.now)];
  const gone = new Set(opened.map(({ id }) => id));
  for (const { id } of now) gone.delete(id);
  const held = variantsIn(states.held).filter(({ id }) => !gone.has(id));
  return byKey(({ id }: ProductVariant) => id)({ opened, held, now });
}

/** Merges only the changes made here into the product, so that changes of others stay. */
export const mergeProduct = (states: ProductStates): ProductDraft => {
  const { now } = states;
  return {
    ...layOver(states, {
      param: layOver,
      images: byKey(({ url }) => url),
      groups: byKey(({ id }) => id),
      labels: byKey(({ id }) => id),
    }),
    variants: mergeVariants(states),
    old_variants: now.old_variants,
    app_detail: now.app_detail,
    detail: now.detail,
  };
};

/** Older pages hold their texts unescaped. */
const SIGNS: Record<string, string> = {
  '&lt;': '<',
  '&gt;': '>',
  '&amp;': '&',
  '<br>': '\n',
  '%22': '"',
  '%3C': '<',
  '%3E': '>',
};
const bare = (page: string): string => page.replace(/&lt;|&gt;|&amp;|<br>|%22|%3C|%3E/g, (sign) => SIGNS[sign]!);

/** Whether a save would replace a page that was made without blocks by blocks that were changed here. */
export const replacesPage = ({ opened, held, now }: ProductStates): boolean =>
  !isSameRecord(opened.poster, held.poster) &&
  !!now.detail &&
  bare(now.detail) !== bare(posterHtml(blocksIn(now.app_detail)));
