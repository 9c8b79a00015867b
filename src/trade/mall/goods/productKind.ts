import { confirm } from '#/components/overlay/ask';
import { alike, holdsSent } from '#/documents/alike';
import { idInRecord } from '#/documents/attempt';
import { joinChanges } from '#/documents/readAgain';
import type { DocumentCheck, SavedKind } from '#/documents/savedKind';
import { isSameRecord } from '#/services/documents/changes';
import type { MallOption } from '#/services/mall/mall';
import { $t } from '#/services/text/intl';
import {
  mergeProduct,
  openProduct,
  type ProductDraft,
  productBody,
  replacesPage,
} from '#/trade/mall/goods/productDraft';
import { productFacts } from '#/trade/mall/goods/productRows';
import { mixProductPage, mixProductRead, mixProductSave } from '#/trade/mall/goods/zorvaneMixProductService';
import type { ZorvaneProduct } from '#/trade/mall/goods/zorvaneProduct';
import {
  type CatalogueMode,
  getProductDetails,
  newCenterSaveProducts,
  saveProducts,
} from '#/trade/mall/goods/zorvaneProductService';
import { picturesStored } from '#/trade/mall/media/uploads';

/** The parts of the form. */
export type ProductPart = 'basic' | 'variants' | 'settings' | 'page';

/** A fault that stops a save, and the part of the form where it can be mended. */
type ProductRule = [part: ProductPart, problem: (product: ProductDraft) => string | false | undefined];

const hasName: ProductRule = ['basic', ({ name }) => !name?.trim() && $t({ defaultMessage: '商品名称不能为空' })];
const hasGroup: ProductRule = ['basic', ({ groups }) => !groups.length && $t({ defaultMessage: '商品分组不能为空' })];
const hasPicture: ProductRule = ['basic', ({ images }) => !images.length && $t({ defaultMessage: '商品图片不能为空' })];
const fewLabels: ProductRule = [
  'basic',
  ({ labels = [] }) => labels.length > 3 && $t({ defaultMessage: '商品标签最多为三个' }),
];
const namedVariants: ProductRule = [
  'variants',
  ({ variants }) => variants.some(({ name }) => !name.trim()) && $t({ defaultMessage: '规格名称不能为空' }),
];
const pricedVariants: ProductRule = [
  'variants',
  ({ variants }) => variants.some(({ std_price }) => std_price == null) && $t({ defaultMessage: '标准价不能为空' }),
];
const preSale: ProductRule = [
  'settings',
  ({ param }) => {
    if (!param.enable_self_pick_days) return undefined;
    if (param.self_pick_type === 'time') return !param.self_pick_time && $t({ defaultMessage: '请选择预售时间' });
    if (param.self_pick_type === 'day') return !param.self_pick_days && $t({ defaultMessage: '请选择预售天数' });
    return !param.self_pick_hours && $t({ defaultMessage: '请选择预售小时' });
  },
];
const weights: ProductRule = [
  'variants',
  ({ variants, param }) => {
    if (!variants.some(({ weight }) => !weight)) return undefined;
    if (param.enable_delivery || param.enable_express) return $t({ defaultMessage: '配送商品重量不可为0' });
    return param.enable_balance && $t({ defaultMessage: '多退少补商品重量不可为0' });
  },
];
const template: ProductRule = [
  'settings',
  ({ param }) => param.enable_express && !param.express_template && $t({ defaultMessage: '运费模板不能为空' }),
];

export interface EditedProduct {
  record: ProductDraft;
  opened: ProductDraft;
}

/** The calls and rules of library goods, which own variants, or of mixed goods, which gather those of others. */
export interface ProductKind {
  /** How the company keeps its goods. Absent for mixed goods. */
  mode?: CatalogueMode;
  rules: readonly ProductRule[];
  read: (id: number) => Promise<ZorvaneProduct>;
  save: (product: ProductDraft) => Promise<void>;
  /** Finds new products that look like this one. */
  find?: (product: ProductDraft) => Promise<{ id: number }[]>;
}

export const libraryProduct = (mode: CatalogueMode): ProductKind => ({
  mode,
  rules: [hasName, hasGroup, hasPicture, namedVariants, pricedVariants, fewLabels, preSale, weights, template],
  read: getProductDetails,
  save: (product) => {
    const save = mode.newProduct1 && mode.oldProduct ? newCenterSaveProducts : saveProducts;
    return save(productBody(product, undefined));
  },
});

export const mixedProduct: ProductKind = {
  rules: [hasName, hasGroup, hasPicture, fewLabels, preSale, template],
  read: mixProductRead,
  save: (product) =>
    mixProductSave({ ...productBody(product, null), variant_ids: product.variants.map(({ id }) => id!) }),
  find: async ({ name }) => {
    const named = await mixProductPage({ name: name?.trim(), page_number: 1, page_size: 100 });
    return named.filter((each) => holdsSent(each, { name }));
  },
};

export const newMixedProduct = (): ZorvaneProduct => ({
  groups: [],
  images: [],
  variants: [],
  app_detail: '',
  detail: null,
  param: {
    self_pick_days: 0,
    self_pick_hours: 0,
    self_pick_time: null,
    package_fee_type: 'NONE',
    express_template_id: null,
    disable_point_deduction: true,
    disable_coupon_discount: true,
    disable_point_present: true,
  },
});

/** Returns the part of the form with the first fault. */
export const partToMend = ({ rules }: ProductKind, product: ProductDraft): ProductPart | undefined =>
  rules.find(([, problem]) => problem(product))?.[0];

/** Merges changes of others, and variants that a save without a reply has added. */
const withOthersChanges =
  ({ read, mode }: ProductKind, templates: readonly MallOption[]): DocumentCheck<EditedProduct> =>
  async (edited) => {
    const { record: held, opened } = edited;
    // A new product is sent as it is, also after a try without a reply.
    if (!held.id || !opened.id) return true;
    const states = { opened, held, now: openProduct(await read(held.id), templates) };
    const question = $t({ defaultMessage: '商品详情在其他地方编辑过，保存后将被当前内容替换，是否继续？' });
    if (replacesPage(states) && !(await confirm(question))) return false;
    const record = await joinChanges(states, { lay: mergeProduct, facts: (product) => productFacts(product, mode) });
    return { doc: { ...edited, record }, next: 'goOn' };
  };

const variantIds = ({ variants }: ZorvaneProduct): (number | null)[] => variants.map(({ id }) => id).sort();

export const savedProduct = (kind: ProductKind, templates: readonly MallOption[]): SavedKind<EditedProduct, void> => ({
  number: idInRecord('id'),
  checks: [
    ...kind.rules.map(
      ([, problem]): DocumentCheck<EditedProduct> =>
        ({ record }) =>
          problem(record) || undefined,
    ),
    picturesStored,
    withOthersChanges(kind, templates),
  ],
  send: ({ record }) => kind.save(record),
  find:
    kind.find &&
    (async ({ record }) =>
      alike(await kind.find!(record), 'id', async ({ id }) =>
        isSameRecord(variantIds(await kind.read(id)), variantIds(record)),
      )),
});
