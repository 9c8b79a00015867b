import { type FormGroup, type FormRow, picked } from '#/components/form/formRows';
import { Modal } from '#/components/overlay/Modal';
import { $t } from '#/services/text/intl';
import type { ProductEditorValues, SupplierRelation } from '#/trade/goods/company/companyGoods';
import { pickCentreAgreement, pickCentreSupplier } from '#/trade/goods/company/companyPickers';
import {
  CONSIGNMENT,
  inWords,
  JOINT_OPERATION,
  PURCHASE_AND_SALE,
  wordOptions,
} from '#/trade/goods/company/productKinds';

type Values = ProductEditorValues;
type Row = FormRow<Values>;

const change = (held: Values, terms: SupplierRelation): Partial<Values> => ({
  store_item_supplier_dto: { ...held.store_item_supplier_dto, ...terms },
});

async function pickContract({ supplier, supplier_agreement }: Values) {
  if (supplier) return pickCentreAgreement({ supplier_num: supplier.supplier_num, value: supplier_agreement });
  Modal.alert($t({ defaultMessage: '提示' }), $t({ defaultMessage: '请先选择供应商' }), [
    { text: $t({ defaultMessage: '确定' }) },
  ]);
  return undefined;
}

/** A contract says how its goods are dealt in. Goods without stock are not operated jointly. */
function styleRow({ store_item_supplier_dto: terms = {}, supplier_agreement, item_type }: Values): Row {
  const title = $t({ defaultMessage: '经营方式' });
  const value = terms.management_style_type ?? '';
  const follow = (held: Values, management_style_type: string | number) =>
    change(held, { management_style_type: String(management_style_type) });
  if (supplier_agreement?.supplier_agreement_no && value)
    return { type: 'text', title, value: inWords(value), follow, locked: true };
  const styles = [PURCHASE_AND_SALE, ...(item_type === 'NONE_INVENTORY' ? [] : [JOINT_OPERATION]), CONSIGNMENT];
  return { type: 'options', title, required: true, options: wordOptions(styles), value, follow };
}

/** How the shops deal with the supplier of the goods. */
export function productSupplierRows(item: Values): FormGroup<Values> {
  const { supplier, supplier_agreement, store_item_supplier_dto: terms = {} } = item;
  const number = (title: string, field: 'gross_rate' | 'special_gross_rate', precision?: number): Row => ({
    type: 'number',
    title,
    precision,
    value: terms[field],
    follow: (held, value) => change(held, { [field]: value }),
  });
  return {
    title: $t({ defaultMessage: '供应商' }),
    rows: [
      {
        type: 'choice',
        title: $t({ defaultMessage: '供应商' }),
        required: true,
        // Some suppliers are known by their number only.
        text: supplier && (supplier.supplier_name || supplier.supplier_code || String(supplier.supplier_num)),
        open: () =>
          // A contract is made with one supplier, so another one begins without any.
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
      {
        type: 'choice',
        title: $t({ defaultMessage: '合同' }),
        text: supplier_agreement?.supplier_agreement_no,
        open: () =>
          picked(pickContract(item), (held, agreement) => ({
            supplier_agreement: agreement,
            ...change(held, {
              supplier_agreement_no: agreement.supplier_agreement_no,
              ...(agreement.agreement_detail_type && { management_style_type: agreement.agreement_detail_type }),
            }),
          })),
      },
      styleRow(item),
      {
        type: 'switch',
        title: $t({ defaultMessage: '主供应商' }),
        value: !!terms.store_item_supplier_default,
        follow: (held, store_item_supplier_default) => change(held, { store_item_supplier_default }),
      },
      number($t({ defaultMessage: '正价折扣率%' }), 'gross_rate'),
      number($t({ defaultMessage: '特价折扣率%' }), 'special_gross_rate'),
      {
        type: 'number',
        title: $t({ defaultMessage: '起订量' }),
        precision: 2,
        value: terms.minimum_order_quantity,
        follow: (held, minimum_order_quantity) => change(held, { minimum_order_quantity }),
      },
      {
        type: 'number',
        title: $t({ defaultMessage: '约定价格' }),
        precision: 2,
        value: terms.store_item_supplier_cost,
        follow: (held, store_item_supplier_cost) => change(held, { store_item_supplier_cost }),
      },
    ],
  };
}
