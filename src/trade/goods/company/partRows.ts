import { type FormGroup, handedBack, picked } from '#/components/form/formRows';
import { changesIn } from '#/services/documents/changes';
import { $t } from '#/services/text/intl';
import type { ProductEditorValues } from '#/trade/goods/company/companyGoods';
import {
  editCombination,
  editItemBars,
  editOtherUnits,
  editSpecs,
  pickProductUnit,
} from '#/trade/goods/company/companyPickers';
import { withProductBaseUnit, withWholesaleSpecIn } from '#/trade/goods/company/mainSpec';
import type { ProductContext } from '#/trade/goods/company/productContext';
import { COMBINED_PRODUCTS } from '#/trade/goods/company/productKinds';
import { withCostPrice } from '#/trade/goods/company/productPrices';
import { shortCodeOf } from '#/trade/goods/company/useShortCode';
import { countOrNothing } from '#/trade/goods/goodsRows';

type Values = ProductEditorValues;

/** Lets the user choose the base unit. The wholesale spec of goods in the archive is changed with it. */
async function pickBaseUnit({ unit_name, unit_group_name }: Values, { itemApplication }: ProductContext) {
  const unit = await pickProductUnit({ value: unit_name, immutableRate: true, unitGroupName: unit_group_name });
  if (!unit) return undefined;
  const pinyin = itemApplication ? '' : await shortCodeOf(unit.name);
  return (held: Values) => {
    const item_spec_list = itemApplication ? held.item_spec_list : withWholesaleSpecIn(held, unit.name, pinyin);
    return withProductBaseUnit({ ...held, item_spec_list }, unit.name);
  };
}

/** Returns the rows for units, specs, additional barcodes and components. */
export function productPartRows(item: Values, context: ProductContext): FormGroup<Values> {
  const { itemApplication, autoCode } = context;
  const part = { item, itemApplication, autoCode };
  return {
    rows: [
      {
        type: 'choice',
        title: $t({ defaultMessage: '基本单位' }),
        text: item.unit_name,
        open: () => pickBaseUnit(item, context),
      },
      {
        type: 'link',
        title: $t({ defaultMessage: '其他单位' }),
        readable: true,
        open: (editable) => handedBack(item, editOtherUnits({ ...part, editable })),
      },
      {
        type: 'link',
        title: $t({ defaultMessage: '规格明细' }),
        text: countOrNothing(item.item_spec_list),
        readable: true,
        open: (editable) =>
          picked(
            editSpecs({ ...part, value: item.item_spec_list, editable, isNewGoods: !item.item_num }),
            // Codes may have arrived since, which stay if the user has only looked.
            (_, item_spec_list) => changesIn<Values>(item, { item_spec_list }),
          ),
      },
      {
        type: 'link',
        title: $t({ defaultMessage: '一品多码' }),
        text: countOrNothing(item.item_bars),
        readable: true,
        open: (editable) => picked(editItemBars({ ...part, editable }), (_, { item_bars }) => ({ item_bars })),
      },
      {
        type: 'link',
        title: $t({ defaultMessage: '组合明细' }),
        text: countOrNothing(item.combine_item_list),
        visible: COMBINED_PRODUCTS.includes(item.item_type),
        readable: true,
        open: (editable) =>
          picked(
            editCombination({ ...part, value: item.combine_item_list ?? [], editable }),
            (held, { list, cost }) => ({
              ...(cost && withCostPrice(held, cost)),
              combine_item_list: list,
            }),
          ),
      },
    ],
  };
}
