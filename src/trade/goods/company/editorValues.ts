import { byKey, layOver, type Parts } from '#/services/documents/changes';
import { product, quotient } from '#/services/numbers/round';
import { trimmed } from '#/services/text/trimmed';
import type {
  ExtendedProperty,
  ItemSpec,
  ProductEditorValues,
  ProductRecord,
  ProductVolume,
  SaleCommission,
  SavedProduct,
  SupplierRelation,
} from '#/trade/goods/company/companyGoods';
import { numberedSpecs } from '#/trade/goods/company/mainSpec';
import { COMBINED_PRODUCTS, FIXED_COMMISSION, NO_COMMISSION } from '#/trade/goods/company/productKinds';

/** Fields that the goods centre stores as fractions and editors hold in percent, with the rule for empty values. */
const PERCENT = {
  markups: [
    'item_transfer_gross',
    'item_wholesale_gross',
    'item_wholesale_gross2',
    'item_wholesale_gross3',
    'item_wholesale_gross4',
  ],
  /** An unknown tax stays empty, as it differs from 0. */
  taxes: ['item_in_tax', 'item_out_tax'],
  /** Fields of `store_item_supplier_dto`. Rates of 0 aren't stored. */
  discounts: ['gross_rate', 'special_gross_rate'],
} as const;

type Turn = (figure: number) => number;
const toPercent: Turn = (share) => product(share, 100);
const toFraction: Turn = (percent) => quotient(percent, 100);

type Figures<Field extends string> = { [Name in Field]?: number | null };

/** Converts the named fields with `turn`. `empty` is the rule for fields without a value. */
const turned = <Field extends string>(
  from: Figures<Field>,
  fields: readonly Field[],
  turn: Turn,
  empty: { of?: 0; as?: 0 } = {},
): { [Name in Field]?: number } =>
  Object.fromEntries(
    fields.map((field) => {
      const figure = from[field] ?? undefined;
      return [field, figure === undefined || figure === empty.of ? empty.as : turn(figure)];
    }),
  ) as { [Name in Field]?: number };

const rates = (from: ProductRecord | ProductEditorValues, turn: Turn) => ({
  ...turned(from, PERCENT.markups, turn, { as: 0 }),
  ...turned(from, PERCENT.taxes, turn),
});

/** Converts the rate of a commission for sending (true) or for editing. Amounts stay unchanged. */
export function convertPosCommissionData(commission: SaleCommission, isSent: boolean): SaleCommission {
  const { commission_type = NO_COMMISSION, commission_money } = commission;
  if (!commission_money || commission_type === NO_COMMISSION || commission_type === FIXED_COMMISSION) return commission;
  return { ...commission, commission_money: (isSent ? toFraction : toPercent)(commission_money) };
}

const VOLUME = ['high', 'length', 'size', 'tare', 'weight', 'width'] as const;
/** Returns all measures of the goods, with 0 for missing ones. */
const getProductVolumeValues = (volume?: ProductVolume | null): Required<ProductVolume> =>
  Object.fromEntries(
    VOLUME.map((measure) => [`pos_item_area_${measure}`, Number(volume?.[`pos_item_area_${measure}`] ?? 0)]),
  ) as Required<ProductVolume>;

/** Splits the terms into the supplier, the contract and the rest, as editors hold them separately. */
function relationIn({ supplier_read_dto, ...relation }: SupplierRelation) {
  const { supplier_num, supplier_agreement_no, store_item_supplier_default, ...terms } = relation;
  return {
    ...(supplier_num && supplier_read_dto && { supplier: supplier_read_dto }),
    ...(supplier_agreement_no && { supplier_agreement: { supplier_agreement_no } }),
    store_item_supplier_dto: {
      ...terms,
      ...turned(relation, PERCENT.discounts, toPercent, { of: 0, as: 0 }),
      store_item_supplier_default: !!store_item_supplier_default,
    },
  };
}

type Converted = Omit<ProductEditorValues, 'images' | 'item_spec_list' | 'properties'>;

/**
 * Returns the record for editing. `hasSupplier` tells whether the form shows the supplier. If not, the supplier of
 * saved goods is left out.
 */
function formatterVioValues(record: ProductRecord, hasSupplier = false): Converted {
  const { store_item_supplier_dto: relation, pos_item_area_dto, pos_item_area, ...rest } = record;
  return {
    ...rest,
    ...rates(record, toPercent),
    item_transfer_fix_type: record.item_transfer_fix_type || 1,
    item_wholesale_fix_type: record.item_wholesale_fix_type || 1,
    no_stock_no_request:
      'no_stock_no_request' in record ? !!record.no_stock_no_request : record.request_not_over_center_stock,
    pos_item_area_dto: pos_item_area_dto ?? pos_item_area ?? {},
    ...(relation && (!record.item_num || hasSupplier) && relationIn(relation)),
  };
}

/** Returns the values for saving. Without a chosen supplier the terms are left out. */
function getVioSaveValues<Values extends Converted>(values: Values) {
  const { supplier, supplier_agreement, store_item_supplier_dto: terms = {}, ...rest } = values;
  const { gross_rate: _, special_gross_rate: __, ...kept } = terms;
  const discounts = turned(terms, PERCENT.discounts, toFraction, { of: 0 });
  return {
    ...rest,
    ...rates(values, toFraction),
    branch_num: 99,
    pos_item_area_dto: getProductVolumeValues(values.pos_item_area_dto),
    ...(supplier && {
      store_item_supplier_dto: {
        ...kept,
        ...discounts,
        supplier_num: supplier.supplier_num,
        supplier_code: supplier.supplier_code,
        supplier_name: supplier.supplier_name,
        ...(supplier_agreement && { supplier_agreement_no: supplier_agreement.supplier_agreement_no }),
      },
    }),
  };
}

/** Returns a record for its editor. */
export function openedValues(record: ProductRecord, hasSupplier = false): ProductEditorValues {
  const {
    item_specs,
    item_spec_list,
    material_library_relations,
    extended_property_relation_list,
    sale_commission_dto,
    ...rest
  } = record;
  return {
    ...formatterVioValues(rest, hasSupplier),
    item_spec_list: item_spec_list ?? item_specs ?? [],
    sale_commission_dto: sale_commission_dto ? convertPosCommissionData(sale_commission_dto, false) : undefined,
    images: (material_library_relations ?? []).map(({ id, material_library }) => ({
      id: material_library.id ?? id,
      url: material_library.url,
      deleted: false,
    })),
    properties: Object.fromEntries(
      (extended_property_relation_list ?? []).map(({ item_extended_property, property_value }) => [
        item_extended_property.sort_num,
        property_value,
      ]),
    ),
  };
}

/** Returns the values as a record for a read-only view. */
export const shownRecord = ({ properties, sale_commission_dto, ...values }: ProductEditorValues): ProductRecord => ({
  ...values,
  ...rates(values, toFraction),
  item_specs: values.item_spec_list,
  sale_commission_dto: sale_commission_dto && convertPosCommissionData(sale_commission_dto, true),
  extended_property_relation_list: Object.entries(properties).map(([sort_num, property_value], id) => ({
    id,
    item_extended_property: { sort_num: Number(sort_num) },
    property_value,
  })),
});

/** The rules for merging the user's changes with those that others made to the record. */
export const productParts: Parts<ProductEditorValues> = {
  images: byKey(({ id, url }) => id ?? url),
  item_bars: byKey(({ item_bar_code }) => item_bar_code),
  item_tag_relations: byKey(({ item_tag }) => item_tag.id),
  scope_list: byKey(({ id }) => id),
  request_templates: byKey(({ request_template_num }) => request_template_num),
  combine_item_list: byKey(({ combined_item_num, combined_item_spec_num: spec }) => `${combined_item_num}/${spec}`),
  pos_item_area_dto: layOver,
  properties: layOver,
  sale_commission_dto: layOver,
  // A save without a reply may have created the new specs. Their numbers prevent the next save from creating them
  // again.
  item_spec_list: ({ opened, held, now }) =>
    byKey<ItemSpec>(
      ({ spec_num, spec_code, spec_name }) => spec_num ?? `${spec_code}/${spec_name}`,
      (specs) => layOver(specs, {}, [['item_grade_min_price', 'item_grade_max_price']]),
    )({
      opened,
      held: numberedSpecs(held, now, opened),
      now,
    }),
};

/** Switches off the package weight for specs that aren't weighed. */
const withoutBox = (spec: ItemSpec): ItemSpec =>
  spec.item_grade_package_actived && !spec.weight_flag ? { ...spec, item_grade_package_actived: false } : spec;

/** Returns the fields that records of the archive and applications share. */
export function sharedFields<Values extends ProductEditorValues>(values: Values, userId: number) {
  const { item_num: _, images: __, properties: ___, ...converted } = getVioSaveValues(values);
  const { sale_commission_dto: commission, item_assist_rate, ...rest } = converted;
  return {
    ...rest,
    // The main spec repeats the name and codes of the goods, so its texts are trimmed, too.
    item_spec_list: values.item_spec_list.map((spec) => trimmed(withoutBox(spec))),
    // Goods that are no longer combined may still hold components, which aren't sent.
    combine_item_list: (COMBINED_PRODUCTS.includes(values.item_type) && values.combine_item_list) || [],
    brand_id: values.item_brand?.[0]?.id,
    category_id: values.item_category?.[0]?.id,
    department_id: values.item_department?.[0]?.id,
    business_scope_list: (values.scope_list ?? []).map(({ id }) => id),
    request_template_nums: (values.request_templates ?? []).map(({ request_template_num }) => request_template_num),
    company_user_id: String(userId),
    ...(commission && { sale_commission_dto: convertPosCommissionData(commission, true) }),
    ...(values.item_assist_unit && { item_assist_rate }),
  };
}

/** Returns the ids of the remaining pictures. New pictures are stored before. */
export const keptPictures = ({ images }: Pick<ProductEditorValues, 'images'>): number[] =>
  images.filter(({ deleted, local }) => !deleted && !local).map(({ id }) => Number(id));

interface Saving {
  properties?: readonly ExtendedProperty[];
  /** The id of the company's user. */
  userId: number;
}

/** Returns the record for saving. All its pictures are stored before. */
export function savedForm(values: ProductEditorValues, { properties = [], userId }: Saving): SavedProduct {
  const number = values.item_num ? { item_num: values.item_num } : {};
  return trimmed({
    ...sharedFields(values, userId),
    ...number,
    item_tag_relation_list: (values.item_tag_relations ?? []).map(({ item_tag }) => ({ tag_id: item_tag.id })),
    material_list: keptPictures(values).map((material_id) => ({ ...number, material_id })),
    extended_property_relation_list: properties.flatMap((property) => {
      const property_value = values.properties[property.sort_num];
      return property_value ? [{ ...property, property_value, extended_property_id: property.id }] : [];
    }),
  });
}
