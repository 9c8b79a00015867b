import { FormFields } from '#/components/form/FormFields';
import type { FormGroup } from '#/components/form/formRows';
import type { ProductEditorValues } from '#/trade/goods/company/companyGoods';
import { productCommissionRows, productFlagRows } from '#/trade/goods/company/flagRows';
import { productIdentityRows, productRangeRows, propertyRows } from '#/trade/goods/company/identityRows';
import { productPartRows } from '#/trade/goods/company/partRows';
import { productMarkupRows, productPriceRows } from '#/trade/goods/company/priceRows';
import { productSupplierRows } from '#/trade/goods/company/supplierRows';
import type { ProductEditor } from '#/trade/goods/company/useProductEditor';
import { pictureRows } from '#/trade/goods/goodsRows';

interface Props<Values extends ProductEditorValues> {
  editor: ProductEditor<Values>;
  readOnly?: boolean;
  /** Whether the record says how the shops are supplied. */
  hasSupplier: boolean;
  /** Further rows at the end. */
  more?: readonly FormGroup<ProductEditorValues>[];
}

/**
 * The form of a company's goods record, for head office's archive and for what the shops apply for
 * (`itemApplication`). The screen of each holds the values with `useProductEditor` and saves them in its own way.
 *
 * - A section is a function from values and context to a `FormGroup` and stands in the list below. A row returns what a
 *   new value changes; the main spec follows the goods by itself. `goodsRows.ts` has the rows that all goods records share.
 * - A part with a screen of its own is a `link` or `choice` row: `open: () => handedBack(item, editOtherUnits({ item }))`.
 *   Its function stands in `companyPickers.ts`, with the parameters that its screen gets.
 * - That screen edits a copy (`FormSection` where it is a form, else `useWorkingCopy`) and calls `onChange` with it once,
 *   on "完成" or "确定". Nothing is sent from there: parts travel with the record.
 */
export function ProductForm<Values extends ProductEditorValues>({
  editor,
  readOnly,
  hasSupplier,
  more = [],
}: Props<Values>) {
  const { values, change, context, lookups } = editor;
  const groups = [
    productIdentityRows(values, context, lookups),
    productPartRows(values, context),
    productRangeRows(values, context),
    propertyRows(values, context),
    productPriceRows(values, context),
    productMarkupRows(values, context, 'transfer'),
    productMarkupRows(values, context, 'wholesale'),
    productFlagRows(values, context),
    ...(hasSupplier ? [productSupplierRows(values)] : []),
    pictureRows<ProductEditorValues>(values),
    productCommissionRows(values),
    ...more,
  ];
  return (
    <FormFields<ProductEditorValues>
      draft={values}
      // Applications hold more than the form knows of.
      onChange={(update) => change((held) => ({ ...held, ...update(held) }))}
      groups={groups}
      readOnly={readOnly}
    />
  );
}
