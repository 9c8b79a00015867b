import dayjs from 'dayjs';
import { formFacts } from '#/components/form/formFacts';
import { type FormGroup, type FormRow, picked } from '#/components/form/formRows';
import { pickOption, pickOptions } from '#/components/picker/pickers';
import type { MallOption } from '#/services/mall/mall';
import { getExpressTemplate } from '#/services/mall/zorvaneMallService';
import { $t } from '#/services/text/intl';
import { pickProductGroups } from '#/trade/mall/goods/groupChoice';
import type { ParamDraft, ProductDraft } from '#/trade/mall/goods/productDraft';
import type { ProductVariant } from '#/trade/mall/goods/zorvaneProduct';
import { type CatalogueMode, getLabelsValue } from '#/trade/mall/goods/zorvaneProductService';
import { MediaSlot, SingleMedia } from '#/trade/mall/media/MediaSlot';
import { pageText } from '#/trade/mall/poster/poster';

interface Filed {
  id: number;
  name: string;
}
const filed = (options: readonly MallOption[]): Filed[] =>
  options.map(({ value, label }) => ({ id: value, name: label }));
const optionsOf = (named: readonly Filed[]): MallOption[] => named.map(({ id, name }) => ({ value: id, label: name }));
const namesOf = (named: readonly Filed[]): string => named.map(({ name }) => name).join(',');

export const basicRows = ({ groups, labels = [] }: ProductDraft): FormGroup<ProductDraft> => ({
  rows: [
    {
      type: 'text',
      title: $t({ defaultMessage: '商品名称' }),
      field: 'name',
      required: true,
      maxLength: 100,
      placeholder: $t({ defaultMessage: '请输入商品名称' }),
    },
    {
      type: 'choice',
      title: $t({ defaultMessage: '商品分组' }),
      required: true,
      text: namesOf(groups),
      placeholder: $t({ defaultMessage: '请选择分组' }),
      open: () => picked(pickProductGroups(groups.map(({ id }) => id)), (_, chosen) => ({ groups: filed(chosen) })),
    },
    {
      type: 'choice',
      title: $t({ defaultMessage: '商品标签' }),
      text: namesOf(labels),
      placeholder: $t({ defaultMessage: '请选择标签' }),
      open: () =>
        picked(
          pickOptions({
            title: $t({ defaultMessage: '选择标签' }),
            value: optionsOf(labels),
            fetch: getLabelsValue,
          }),
          (_, chosen) => ({ labels: filed(chosen) }),
        ),
    },
    {
      type: 'text',
      title: $t({ defaultMessage: '商品描述' }),
      field: 'description',
      placeholder: $t({ defaultMessage: '请输入商品描述' }),
    },
  ],
});

/** Sets one field of the product by a function. */
type PutField = <Field extends keyof ProductDraft>(
  field: Field,
) => (update: (held: ProductDraft[Field]) => ProductDraft[Field]) => void;

export const productMedia = (
  { images, video }: ProductDraft,
  put: PutField,
  locked: boolean,
): FormGroup<ProductDraft>[] => [
  {
    title: $t({ defaultMessage: '商品图片（建议尺寸100*100，最多8张图片）' }),
    rows: [],
    below: <MediaSlot value={images} max={8} locked={locked} onChange={put('images')} />,
  },
  {
    title: $t({ defaultMessage: '商品视频' }),
    rows: [],
    below: <SingleMedia kind="video" value={video} locked={locked} onChange={put('video')} />,
  },
];

const orOne = (typed: number): number => typed || 1;

/**
 * Prices, weight and quantities of one variant. `mode` decides which of them can be changed in the mall. Mixed goods
 * have none, as they only gather variants.
 */
export function variantRows(
  { new_variant }: ProductVariant,
  { spec_groups }: ParamDraft,
  mode?: CatalogueMode,
): FormGroup<ProductVariant> {
  const isOwn = !!mode;
  const { oldProduct = false, newProduct1 = false } = mode ?? {};
  const price = (title: string, field: 'lining_price' | 'level2_price' | 'level3_price' | 'level4_price') =>
    ({ type: 'number', title, field, precision: 2, emptyAs: null }) as const;
  return {
    rows: [
      {
        type: 'text',
        title: $t({ defaultMessage: '规格名' }),
        field: 'name',
        required: true,
        maxLength: 50,
        placeholder: $t({ defaultMessage: '输入规格名' }),
        locked: oldProduct ? !new_variant : !!spec_groups?.length,
      },
      {
        type: 'text',
        title: $t({ defaultMessage: '规格代码' }),
        field: 'spec_code',
        maxLength: 20,
        placeholder: $t({ defaultMessage: '输入规格代码' }),
        visible: newProduct1,
      },
      {
        type: 'number',
        title: $t({ defaultMessage: '规格换算率' }),
        field: 'ratio',
        precision: 3,
        bounds: orOne,
        locked: !oldProduct,
      },
      { type: 'number', title: $t({ defaultMessage: '重量（kg）' }), field: 'weight', precision: 3, visible: isOwn },
      price($t({ defaultMessage: '划线价' }), 'lining_price'),
      {
        type: 'number',
        title: $t({ defaultMessage: '标准售价' }),
        field: 'std_price',
        required: true,
        precision: 2,
        emptyAs: null,
      },
      price($t({ defaultMessage: '二级售价' }), 'level2_price'),
      price($t({ defaultMessage: '三级售价' }), 'level3_price'),
      price($t({ defaultMessage: '四级售价' }), 'level4_price'),
      { type: 'number', title: $t({ defaultMessage: '虚拟销量' }), field: 'virtual_stock', precision: 0 },
      { type: 'number', title: $t({ defaultMessage: '实际销量' }), field: 'sold_amount', locked: true, visible: isOwn },
      {
        type: 'number',
        title: $t({ defaultMessage: '起售数量' }),
        field: 'start_sale_quantity',
        precision: 0,
        bounds: [1],
      },
      {
        type: 'number',
        title: $t({ defaultMessage: '购买基数' }),
        field: 'multiplier',
        precision: 0,
        bounds: [1, 50],
        visible: isOwn,
      },
    ],
  };
}

type Flag = {
  [Name in keyof ParamDraft]-?: NonNullable<ParamDraft[Name]> extends boolean ? Name : never;
}[keyof ParamDraft];

/** A switch for a flag. Flags that say "disabled" are shown the other way round. */
const flag = (param: ParamDraft, title: string, name: Flag, look: { visible?: boolean; locked?: boolean } = {}) => {
  const isTurned = name.startsWith('disable_');
  const row: FormRow<ParamDraft> = {
    type: 'switch',
    title,
    value: !!param[name] !== isTurned,
    follow: (_, on) => ({ [name]: on !== isTurned }),
    ...look,
  };
  return row;
};

/** How goods are sold, sent and sold in advance. Only library goods can be settled by weight. */
export function settingRows(param: ParamDraft, library?: { isWeighed: boolean }): FormGroup<ParamDraft> {
  const isPreSale = param.enable_self_pick_days;
  const isBy = (type: ParamDraft['self_pick_type']) => isPreSale && param.self_pick_type === type;
  return {
    rows: [
      flag(param, $t({ defaultMessage: '会员折扣' }), 'enable_member_discount'),
      flag(param, $t({ defaultMessage: '促销折扣' }), 'enable_promotion_discount'),
      flag(param, $t({ defaultMessage: '优惠券' }), 'disable_coupon_discount'),
      flag(param, $t({ defaultMessage: '允许积分抵扣' }), 'disable_point_deduction'),
      flag(param, $t({ defaultMessage: '允许积分' }), 'disable_point_present'),
      flag(param, $t({ defaultMessage: '允许负库存' }), 'enable_negative_inventory'),
      flag(param, $t({ defaultMessage: '允许多退少补' }), 'enable_balance', {
        visible: !!library,
        locked: !library?.isWeighed,
      }),
      {
        type: 'options',
        title: $t({ defaultMessage: '包装费' }),
        field: 'package_fee_type',
        options: [
          { value: 'NONE', label: $t({ defaultMessage: '无' }) },
          { value: 'FIXED', label: $t({ defaultMessage: '统一价' }) },
          { value: 'NUMBER', label: $t({ defaultMessage: '按商品购买数量' }) },
        ],
      },
      {
        type: 'number',
        title: $t({ defaultMessage: '包装费金额' }),
        field: 'package_fee',
        precision: 2,
        visible: param.package_fee_type !== 'NONE',
      },
      flag(param, $t({ defaultMessage: '预售' }), 'enable_self_pick_days'),
      {
        type: 'options',
        title: $t({ defaultMessage: '预售类型' }),
        field: 'self_pick_type',
        visible: isPreSale,
        options: [
          { value: 'time', label: $t({ defaultMessage: '预售时间' }) },
          { value: 'day', label: $t({ defaultMessage: '预售天数' }) },
          { value: 'hour', label: $t({ defaultMessage: '预售小时' }) },
        ],
      },
      {
        type: 'date',
        mode: 'datetime',
        title: $t({ defaultMessage: '预售时间' }),
        field: 'self_pick_time',
        minDate: dayjs().startOf('day'),
        visible: isBy('time'),
      },
      {
        type: 'number',
        title: $t({ defaultMessage: '预售小时' }),
        field: 'self_pick_hours',
        precision: 0,
        emptyAs: null,
        bounds: [1, 24],
        visible: isBy('hour'),
      },
      {
        type: 'number',
        title: $t({ defaultMessage: '预售天数' }),
        field: 'self_pick_days',
        precision: 0,
        emptyAs: null,
        bounds: [1],
        visible: isBy('day'),
      },
      flag(param, $t({ defaultMessage: '未核销/未发货允许退款' }), 'disable_self_pick_paid_allow_refund', {
        visible: isPreSale,
      }),
      // Goods of the library may be sold in advance only once they are sold out.
      flag(param, $t({ defaultMessage: '商品售罄后预售' }), 'enable_sellout_self_pick', {
        visible: isPreSale || !!library,
      }),
      flag(param, $t({ defaultMessage: '到店自提' }), 'enable_self_pick'),
      flag(param, $t({ defaultMessage: '同城配送' }), 'enable_delivery'),
      flag(param, $t({ defaultMessage: '同城续重收费' }), 'enable_weight_fee', { visible: !!param.enable_delivery }),
      flag(param, $t({ defaultMessage: '快递发货' }), 'enable_express'),
      {
        type: 'choice',
        title: $t({ defaultMessage: '运费模板' }),
        required: true,
        visible: !!param.enable_express,
        text: param.express_template?.label,
        placeholder: $t({ defaultMessage: '选择运费模板' }),
        open: () =>
          picked(
            pickOption<number>({
              title: $t({ defaultMessage: '运费模板' }),
              value: param.express_template,
              fetch: getExpressTemplate,
            }),
            (_, { value, label }) => ({ express_template: { value, label } }),
          ),
      },
    ],
  };
}

/** The texts that the form shows for a product and its variants. */
export const productFacts = (product: ProductDraft, mode?: CatalogueMode): [name: string, value: string][] => [
  ...formFacts(product, basicRows(product).rows),
  ...formFacts(product.param, settingRows(product.param, mode && { isWeighed: !!product.weighting_flag }).rows),
  ...product.variants.flatMap((variant) =>
    formFacts(variant, variantRows(variant, product.param, mode).rows).map(([title, value]): [string, string] => [
      `${variant.name} ${title}`,
      value,
    ]),
  ),
  [$t({ defaultMessage: '商品详情' }), pageText(product.poster)],
];
