import type { FormGroup, FormRow } from '#/components/form/formRows';
import { $t } from '#/services/text/intl';
import type { CommissionType, ItemSpec, ProductEditorValues } from '#/trade/goods/company/companyGoods';
import { mainSpecOf, withMainSpec } from '#/trade/goods/company/mainSpec';
import type { ProductContext } from '#/trade/goods/company/productContext';
import {
  COMMISSIONS,
  NO_COMMISSION,
  PROFIT_COMMISSION,
  WITHOUT_STOCK,
  wordOptions,
} from '#/trade/goods/company/productKinds';

type Values = ProductEditorValues;
type Row = FormRow<Values>;

type SpecFlag = Extract<
  keyof ItemSpec,
  `item_grade_${'change' | 'sale' | 'package' | 'point' | 'discounted'}${string}`
>;

/** How the goods are sold, bought and labelled. Some of it belongs to the main spec. */
export function productFlagRows(item: Values, { itemApplication }: ProductContext): FormGroup<Values> {
  const main = mainSpecOf(item);
  const ofSpec = (title: string, flag: SpecFlag, locked = false): Row => ({
    type: 'switch',
    title,
    locked,
    value: !!main?.[flag],
    follow: (held, isOn) => withMainSpec(held, (spec) => ({ ...spec, [flag]: isOn })),
  });
  const days = { type: 'number', precision: 2, emptyAs: 'before' } as const;
  return {
    title: $t({ defaultMessage: '状态' }),
    rows: [
      ofSpec($t({ defaultMessage: '是否议价' }), 'item_grade_change_price_flag'),
      ofSpec($t({ defaultMessage: '是否停售' }), 'item_grade_sale_cease_flag'),
      { type: 'switch', title: $t({ defaultMessage: '是否停购' }), field: 'item_stock_cease_flag' },
      {
        type: 'switch',
        title: $t({ defaultMessage: '是否休眠' }),
        value: !!item.item_status,
        follow: (_, isDormant) => ({ item_status: isDormant ? 1 : 0 }),
      },
      { type: 'switch', title: $t({ defaultMessage: '是否称重' }), field: 'item_weight_flag' },
      ofSpec($t({ defaultMessage: '启用包装盒' }), 'item_grade_package_actived', !item.item_weight_flag),
      ofSpec($t({ defaultMessage: '是否积分' }), 'item_grade_point_actived'),
      ofSpec($t({ defaultMessage: '是否折扣' }), 'item_grade_discounted'),
      {
        type: 'switch',
        title: $t({ defaultMessage: '允许负库存销售' }),
        field: 'item_sale_no_store',
        visible: !WITHOUT_STOCK.includes(item.item_type),
      },
      { type: 'switch', title: $t({ defaultMessage: '收货单需要输入生产日期' }), field: 'item_need_product_date' },
      {
        type: 'options',
        title: $t({ defaultMessage: '允许调价' }),
        field: 'item_price_adj',
        options: [
          { value: 2, label: $t({ defaultMessage: '是' }) },
          { value: 1, label: $t({ defaultMessage: '否' }) },
          { value: 3, label: $t({ defaultMessage: '仅总部可调' }) },
        ],
      },
      { ...days, title: $t({ defaultMessage: '有效天数' }), field: 'valid_period' },
      { ...days, title: $t({ defaultMessage: '过期催销天数' }), field: 'item_remind_period' },
      {
        type: 'switch',
        title: $t({ defaultMessage: '是否允许在线批发' }),
        field: 'item_wholesale_flag',
        visible: !itemApplication,
      },
      { type: 'switch', title: $t({ defaultMessage: '打印价签' }), field: 'item_price_tag_flag' },
      { type: 'switch', title: $t({ defaultMessage: '前台打印标签' }), field: 'item_print_label_flag' },
      { type: 'switch', title: $t({ defaultMessage: '加工商品' }), field: 'item_manufacture_flag' },
    ],
  };
}

/** What selling the goods earns, and where they lie. */
export function productCommissionRows({ sale_commission_dto: commission = {} }: Values): FormGroup<Values> {
  const { commission_type: type = NO_COMMISSION } = commission;
  const change = (changes: typeof commission) => (held: Values) => ({
    sale_commission_dto: { ...held.sale_commission_dto, ...changes },
  });
  return {
    title: $t({ defaultMessage: '提成与仓储' }),
    rows: [
      {
        type: 'options',
        title: $t({ defaultMessage: '销售提成' }),
        options: wordOptions(COMMISSIONS),
        value: type,
        follow: (held, chosen) => change({ commission_type: chosen as CommissionType })(held),
      },
      {
        type: 'number',
        title: $t({ defaultMessage: '提成金额(比例%)' }),
        visible: type !== NO_COMMISSION,
        value: commission.commission_money,
        follow: (held, commission_money) => change({ commission_money })(held),
      },
      {
        type: 'number',
        title: $t({ defaultMessage: '基准金额' }),
        visible: type === PROFIT_COMMISSION,
        value: commission.commission_base,
        follow: (held, commission_base) => change({ commission_base })(held),
      },
      {
        type: 'switch',
        title: $t({ defaultMessage: '按标准售价销售时才计算提成' }),
        value: !!commission.commission_without_promotion,
        follow: (held, commission_without_promotion) => change({ commission_without_promotion })(held),
      },
      {
        type: 'text',
        title: $t({ defaultMessage: '仓储位置' }),
        field: 'item_store_place',
        placeholder: $t({ defaultMessage: '输入仓储位置' }),
        maxLength: 50,
      },
    ],
  };
}
