import { type FormGroup, picked } from '#/components/form/formRows';
import { $t } from '#/services/text/intl';
import { inWords, wordOptions } from '#/services/text/storedWords';
import type { ProductEditorValues, SupplierRelation } from '#/trade/goods/company/companyGoods';
import { pickCentreAgreement, pickCentreSupplier } from '#/trade/goods/company/companyPickers';
import { CONSIGNMENT, JOINT_OPERATION, PURCHASE_AND_SALE } from '#/trade/goods/company/productKinds';
import { askForSupplier, termRows } from '#/trade/goods/goodsRows';

type Values = ProductEditorValues;

const change = (held: Values, terms: SupplierRelation): Partial<Values> => ({
  store_item_supplier_dto: { ...held.store_item_supplier_dto, ...terms },
});

async function pickContract({ supplier, supplier_agreement }: Values) {
  if (supplier) return pickCentreAgreement({ supplier_num: supplier.supplier_num, value: supplier_agreement });
  return askForSupplier();
}

/** Returns the rows for the terms between the shops and the supplier. */
export function productSupplierRows(item: Values): FormGroup<Values> {
  const { supplier, supplier_agreement, store_item_supplier_dto: terms = {} } = item;
  const number = (
    field: 'gross_rate' | 'special_gross_rate' | 'minimum_order_quantity' | 'store_item_supplier_cost',
  ) => ({ value: terms[field], follow: (held: Values, value: number) => change(held, { [field]: value }) });
  const style = {
    value: terms.management_style_type ?? '',
    follow: (held: Values, chosen: string | number) => change(held, { management_style_type: String(chosen) }),
  };
  // Goods without stock can't be in joint operation.
  const styles = [PURCHASE_AND_SALE, ...(item.item_type === 'NONE_INVENTORY' ? [] : [JOINT_OPERATION]), CONSIGNMENT];
  return {
    title: $t({ defaultMessage: '供应商' }),
    rows: termRows<Values>({
      supplier: {
        // Some suppliers have neither name nor code here.
        text: supplier && (supplier.supplier_name || supplier.supplier_code || String(supplier.supplier_num)),
        open: () =>
          // A contract belongs to its supplier, so choosing another supplier clears it.
          picked(pickCentreSupplier({ supplier }), (held, chosen) => ({
            supplier: chosen,
            supplier_agreement: undefined,
            ...change(held, {
              supplier_agreement_no: undefined,
              supplier_num: chosen.supplier_num,
              supplier_code: chosen.supplier_code,
              supplier_name: chosen.supplier_name,
            }),
          })),
      },
      contract: {
        text: supplier_agreement?.supplier_agreement_no,
        open: () =>
          picked(pickContract(item), (held, agreement) => ({
            supplier_agreement: agreement,
            ...change(held, { supplier_agreement_no: agreement.supplier_agreement_no }),
          })),
      },
      style: {
        inContract: !!supplier_agreement?.supplier_agreement_no &&
          !!style.value && { ...style, value: inWords(style.value) },
        chosen: { ...style, options: wordOptions(styles) },
      },
      isMain: {
        value: !!terms.store_item_supplier_default,
        follow: (held, store_item_supplier_default) => change(held, { store_item_supplier_default }),
      },
      discount: number('gross_rate'),
      specialDiscount: number('special_gross_rate'),
      least: number('minimum_order_quantity'),
      price: number('store_item_supplier_cost'),
    }),
  };
}
