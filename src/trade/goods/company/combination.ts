import { product, round, sum } from '#/services/numbers/round';
import { $t } from '#/services/text/intl';
import type { CombineItem, ProductEditorValues, ProductType, SpecRow } from '#/trade/goods/company/companyGoods';
import type { CompanyProductRow } from '#/trade/goods/company/newGoodsInfoService';
import { productTypes } from '#/trade/goods/company/productKinds';

/** The types of components for each type of combined goods. */
const COMPONENTS: Partial<Record<ProductType, ProductType[]>> = {
  COMBINE_ITEM: ['DOC_MAKE', 'STANDARD'],
  DOC_MAKE: ['STANDARD', 'COMPONENT', 'DOC_MAKE'],
  CUSTOM_COMBINE: ['STANDARD'],
};

export const componentCost = ({ item_cost_price = 0, quantity = 0 }: Partial<CombineItem>): number =>
  round(product(item_cost_price, quantity), 2);

/** Returns the total cost of the components. Only kits use it as their purchase price. */
export const costOf = (list: readonly CombineItem[], type: ProductType | undefined): number | undefined =>
  type === 'COMBINE_ITEM'
    ? round(
        sum(list.map(({ item_cost_price, quantity }) => (quantity >= 0 ? product(item_cost_price ?? 0, quantity) : 0))),
        2,
      )
    : undefined;

/** Returns why a product can't become a component. `present` holds the numbers of the current components. */
export function componentProblem(
  chosen: Pick<CompanyProductRow, 'item_num' | 'item_type' | 'item_code' | 'item_name'>,
  combined: Pick<ProductEditorValues, 'item_num' | 'item_type'>,
  present: readonly number[],
): string | undefined {
  if (present.includes(chosen.item_num)) return $t({ defaultMessage: '商品已经添加，请勿重复添加' });
  const names = productTypes();
  const type = combined.item_type ?? 'STANDARD';
  const allowed = COMPONENTS[type];
  if (!allowed) return $t({ defaultMessage: '{type}不能添加组合明细' }, { type: names[type] });
  if (!chosen.item_type || !allowed.includes(chosen.item_type))
    return $t(
      { defaultMessage: '{productType}组合明细仅可以选择{names}' },
      { productType: names[type], names: allowed.map((other) => names[other]).join($t({ defaultMessage: '、' })) },
    );
  if (type === 'DOC_MAKE' && chosen.item_num === combined.item_num)
    return $t(
      { defaultMessage: '制单组合商品[{itemCode}|{itemName}]不能与当前商品互相组合' },
      { itemCode: chosen.item_code ?? '', itemName: chosen.item_name },
    );
  return undefined;
}

/** Returns a component with a new spec. Its weight counts as fixed until the user changes that. */
export const withComponentSpec = (spec: SpecRow | undefined): Partial<CombineItem> => ({
  item_spec: spec ? [spec] : [],
  combined_item_spec_num: spec?.spec_num,
  unfixed_weight_flag: false,
});

export const withComponent = (goods: CompanyProductRow): Partial<CombineItem> => ({
  combined_item_num: goods.item_num,
  item_cost_price: goods.item_cost_price ?? 0,
  item_name: goods.item_name,
  item: [goods],
  quantity: 1,
  ...withComponentSpec(goods.item_specs?.find(({ main_spec_flag }) => main_spec_flag)),
});
