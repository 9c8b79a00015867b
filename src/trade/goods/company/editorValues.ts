import { byKey, layOver, type Parts } from '#/services/documents/changes';
import { product, quotient } from '#/services/numbers/round';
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

/**
 * What the goods centre keeps as fractions, editors hold in percent. Every such field stands here, together with what
 * an empty one becomes.
 */
const PERCENT = {
  markups: [
    'item_transfer_gross',
    'item_wholesale_gross',
    'item_wholesale_gross2',
    'item_wholesale_gross3',
    'item_wholesale_gross4',
  ],
  /** Nothing said about a tax isn't a tax of 0. */
  taxes: ['item_in_tax', 'item_out_tax'],
  /** In `store_item_supplier_dto`. A rate of 0 isn't kept there. */
  discounts: ['gross_rate', 'special_gross_rate'],
} as const;

type Turn = (figure: number) => number;
const toPercent: Turn = (share) => product(share, 100);
const toFraction: Turn = (percent) => quotient(percent, 100);

type Figures<Field extends string> = { [Name in Field]?: number | null };

/** Converts the named fields with `turn`. `empty` says what becomes of fields without a value. */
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

/** The commission with its rate turned: towards the goods centre (true) or from there. Amounts stay. */
export function convertPosCommissionData(commission: SaleCommission, isSent: boolean): SaleCommission {
  const { commission_type = NO_COMMISSION, commission_money } = commission;
  if (!commission_money || commission_type === NO_COMMISSION || commission_type === FIXED_COMMISSION) return commission;
  return { ...commission, commission_money: (isSent ? toFraction : toPercent)(commission_money) };
}

const VOLUME = ['high', 'length', 'size', 'tare', 'weight', 'width'] as const;
/** All measures of the goods; a missing one is 0. */
const getProductVolumeValues = (volume?: ProductVolume | null): Required<ProductVolume> =>
  Object.fromEntries(
    VOLUME.map((measure) => [`pos_item_area_${measure}`, Number(volume?.[`pos_item_area_${measure}`] ?? 0)]),
  ) as Required<ProductVolume>;

/** The supplier, the contract and their terms, which an editor holds apart. */
function relationIn({ supplier_read_dto, ...relation }: SupplierRelation) {
  const { supplier_num, supplier_agreement_no, store_item_supplier_default, ...terms } = relation;
  return {
    ...(supplier_num && supplier_read_dto && { supplier: supplier_read_dto }),
    ...(supplier_agreement_no && {
      supplier_agreement: { supplier_agreement_no, agreement_detail_type: relation.management_style_type },
    }),
    store_item_supplier_dto: {
      ...terms,
      ...turned(relation, PERCENT.discounts, toPercent, { of: 0, as: 0 }),
      store_item_supplier_default: !!store_item_supplier_default,
    },
  };
}

type Converted = Omit<ProductEditorValues, 'images' | 'item_spec_list' | 'properties'>;

/**
 * The record made ready for editing. The supplier of saved goods belongs to the form only where its section shows,
 * which `hasSupplier` says.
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

/** The values as they are saved. Without a chosen supplier nothing is said about one. */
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

/** A record as an editor opens it. */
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

/** The values as a record to be read. */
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

/** How values that somebody has changed are laid over what others have made of the record since. */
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
  // A save without a reply may have made the new ones. Their numbers keep the next one from making them again.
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

/** Texts lose the blanks around them. */
export const trimmed = <Fields extends object>(record: Fields): Fields =>
  Object.fromEntries(
    Object.entries(record).map(([field, value]) => [field, typeof value === 'string' ? value.trim() : value]),
  ) as Fields;

/** Only what is weighed comes in a box whose weight is taken off. */
const withoutBox = (spec: ItemSpec): ItemSpec =>
  spec.item_grade_package_actived && !spec.weight_flag ? { ...spec, item_grade_package_actived: false } : spec;

/** What a record is saved with, in the archive and in an application alike. */
export function sentFields<Values extends ProductEditorValues>(values: Values, userId: number) {
  const { item_num: _, images: __, properties: ___, ...converted } = getVioSaveValues(values);
  const { sale_commission_dto: commission, item_assist_rate, ...rest } = converted;
  return {
    ...rest,
    // The main spec repeats name and codes of the goods, which lose their blanks as well.
    item_spec_list: values.item_spec_list.map((spec) => trimmed(withoutBox(spec))),
    // Goods of another type may still hold what they were made of.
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

/** The ids of the pictures that a record keeps. New ones are stored before. */
export const keptPictures = ({ images }: Pick<ProductEditorValues, 'images'>): number[] =>
  images.filter(({ deleted, local }) => !deleted && !local).map(({ id }) => Number(id));

interface Saving {
  properties?: readonly ExtendedProperty[];
  /** The id of the company's user who saves. */
  userId: number;
}

/** The record as it is saved. All its pictures are stored before. */
export function savedForm(values: ProductEditorValues, { properties = [], userId }: Saving): SavedProduct {
  const number = values.item_num ? { item_num: values.item_num } : {};
  return trimmed({
    ...sentFields(values, userId),
    ...number,
    item_tag_relation_list: (values.item_tag_relations ?? []).map(({ item_tag }) => ({ tag_id: item_tag.id })),
    material_list: keptPictures(values).map((material_id) => ({ ...number, material_id })),
    extended_property_relation_list: properties.flatMap((property) => {
      const property_value = values.properties[property.sort_num];
      return property_value ? [{ ...property, property_value, extended_property_id: property.id }] : [];
    }),
  });
}
