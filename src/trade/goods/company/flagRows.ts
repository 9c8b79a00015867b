import type { FormGroup } from '#/components/form/formRows';
import { $t } from '#/services/text/intl';
import { wordOptions } from '#/services/text/storedWords';
import type { CommissionType, ItemSpec, ProductEditorValues } from '#/trade/goods/company/companyGoods';
import { mainSpecOf, withMainSpec } from '#/trade/goods/company/mainSpec';
import type { ProductContext } from '#/trade/goods/company/productContext';
import { COMMISSIONS, NO_COMMISSION, PROFIT_COMMISSION, WITHOUT_STOCK } from '#/trade/goods/company/productKinds';
import { commissionRows, stateRows } from '#/trade/goods/goodsRows';

type Values = ProductEditorValues;

type SpecFlag = Extract<
  keyof ItemSpec,
  `item_grade_${'change' | 'sale' | 'package' | 'point' | 'discounted'}${string}`
>;

/** Returns the switches of a product. Some of them change the main spec. */
export function productFlagRows(item: Values, { itemApplication }: ProductContext): FormGroup<Values> {
  const main = mainSpecOf(item);
  const ofSpec = (flag: SpecFlag, locked = false) => ({
    locked,
    value: !!main?.[flag],
    follow: (held: Values, isOn: boolean) => withMainSpec(held, (spec) => ({ ...spec, [flag]: isOn })),
  });
  return stateRows<Values>({
    isBargained: ofSpec('item_grade_change_price_flag'),
    isNotSold: ofSpec('item_grade_sale_cease_flag'),
    isNotBought: { field: 'item_stock_cease_flag' },
    isDormant: { value: !!item.item_status, follow: (_, isDormant) => ({ item_status: isDormant ? 1 : 0 }) },
    isWeighed: { field: 'item_weight_flag' },
    hasBox: ofSpec('item_grade_package_actived', !item.item_weight_flag),
    earnsPoints: ofSpec('item_grade_point_actived'),
    isDiscounted: ofSpec('item_grade_discounted'),
    sellsWithoutStock: { field: 'item_sale_no_store', visible: !WITHOUT_STOCK.includes(item.item_type) },
    needsProductDate: { field: 'item_need_product_date' },
    repricing: { field: 'item_price_adj' },
    validDays: { field: 'valid_period', emptyAs: 'before' },
    remindDays: { field: 'item_remind_period', emptyAs: 'before' },
    isSoldOnline: { field: 'item_wholesale_flag', visible: !itemApplication },
    hasPriceTag: { field: 'item_price_tag_flag' },
    hasTillLabel: { field: 'item_print_label_flag' },
    isMade: { field: 'item_manufacture_flag' },
  });
}

export function productCommissionRows({ sale_commission_dto: commission = {} }: Values): FormGroup<Values> {
  const { commission_type: type = NO_COMMISSION } = commission;
  const change = (held: Values, changes: typeof commission) => ({
    sale_commission_dto: { ...held.sale_commission_dto, ...changes },
  });
  return commissionRows<Values>({
    kind: {
      options: wordOptions(COMMISSIONS),
      value: type,
      follow: (held, chosen) => change(held, { commission_type: chosen as CommissionType }),
    },
    amount: {
      title: $t({ defaultMessage: '提成金额(比例%)' }),
      visible: type !== NO_COMMISSION,
      value: commission.commission_money,
      follow: (held, commission_money) => change(held, { commission_money }),
    },
    base: {
      visible: type === PROFIT_COMMISSION,
      value: commission.commission_base,
      follow: (held, commission_base) => change(held, { commission_base }),
    },
    onlyAtFullPrice: {
      value: !!commission.commission_without_promotion,
      follow: (held, commission_without_promotion) => change(held, { commission_without_promotion }),
    },
    place: { field: 'item_store_place' },
  });
}
