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
  /** The record contains the terms with the supplier. */
  hasSupplier: boolean;
  /** Further rows at the end. */
  more?: readonly FormGroup<ProductEditorValues>[];
}

/**
 * The form of a company's goods record, for head office's archive and for applications of shops (`itemApplication`).
 * The screens hold the values with `useProductEditor` and save them in their own way.
 *
 * - A section is a function that returns a `FormGroup` for values and context. It is added to the list below. A row
 *   returns the changed fields; the main spec is updated automatically. `goodsRows.ts` has the rows that all goods
 *   records share.
 * - A part with its own screen is a `link` or `choice` row: `open: (editable) => handedBack(item, editOtherUnits({ item, editable }))`.
 *   Its function is in `companyPickers.ts`, with the parameters of the screen.
 * - That screen edits a copy (`FormSection` for forms, otherwise `useWorkingCopy`) and calls `onChange` once, on "完成"
 *   or "确定". It sends nothing, as parts are saved with the record.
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
      // Keeps fields of applications that the form doesn't use.
      onChange={(update) => change((held) => ({ ...held, ...update(held) }))}
      groups={groups}
      readOnly={readOnly}
    />
  );
}
