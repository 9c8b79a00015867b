import { type Change, type FormGroup, type FormRow, picked } from '#/components/form/formRows';
import { choose, confirm } from '#/components/overlay/ask';
import { HEAD_OFFICE } from '#/services/platform/appConstants';
import { may } from '#/services/rights/may';
import { $t } from '#/services/text/intl';
import { inWords, wordOptions } from '#/services/text/storedWords';
import type { ProductCategory, ProductEditorValues } from '#/trade/goods/company/companyGoods';
import { companySpecialRule } from '#/trade/goods/company/companyLists';
import {
  pickBusinessScopes,
  pickProductBrand,
  pickProductCategory,
  pickProductDepartment,
  pickProductTags,
  pickRequestOrderTemplates,
  pickTaxCode,
} from '#/trade/goods/company/companyPickers';
import type { ProductContext } from '#/trade/goods/company/productContext';
import {
  APPLIED_METHODS,
  COST_MODES,
  ITEM_METHODS,
  JOINT_OPERATION,
  productTypeOptions,
} from '#/trade/goods/company/productKinds';
import { attributeRow, joinedNames } from '#/trade/goods/goodsRows';

type Values = ProductEditorValues;
type Group = FormGroup<Values>;
type Row = FormRow<Values>;

interface Lookups {
  /** Called with a typed or scanned barcode. */
  onBarcode: (code: string) => void;
  onCategory: (category: ProductCategory) => void;
}

/** Joint operation goods have no stock here, so the choice also changes their type. */
async function pickMethod(methods: readonly string[]): Promise<Change<Values> | undefined> {
  const item_method = await choose($t({ defaultMessage: '经营方式' }), wordOptions(methods));
  if (!item_method) return undefined;
  if (item_method !== JOINT_OPERATION) return () => ({ item_method });
  const agrees = await confirm($t({ defaultMessage: '联营商品的商品类型只能选择非库存商品！' }));
  return agrees ? () => ({ item_method, item_type: 'NONE_INVENTORY' }) : undefined;
}

/** Returns the rows for the name, codes and category. */
export function productIdentityRows(
  item: Values,
  { settings, session, itemApplication }: ProductContext,
  lookups: Lookups,
): Group {
  const company = session.unionUser.company.id;
  return {
    title: $t({ defaultMessage: '基本信息' }),
    rows: [
      { type: 'text', title: $t({ defaultMessage: '商品名称' }), field: 'item_name', required: true, maxLength: 50 },
      {
        type: 'text',
        title: $t({ defaultMessage: '条码' }),
        field: 'bar_code',
        maxLength: 50,
        scan: true,
        onDone: lookups.onBarcode,
      },
      { type: 'text', title: $t({ defaultMessage: '商品代码' }), field: 'item_code', maxLength: 50 },
      { type: 'text', title: $t({ defaultMessage: '速记码' }), field: 'pinyin', maxLength: 50 },
      {
        type: 'text',
        title: $t({ defaultMessage: '规格' }),
        field: 'spec',
        maxLength: 100,
        required: companySpecialRule.spec.includes(company),
      },
      { type: 'text', title: $t({ defaultMessage: '产地' }), field: 'made_in', maxLength: 50 },
      {
        type: 'choice',
        title: $t({ defaultMessage: '类别' }),
        text: item.item_category?.[0]?.category_name,
        open: async () => {
          const category = await pickProductCategory({ value: item.item_category?.[0] });
          if (!category) return undefined;
          lookups.onCategory(category);
          return () => ({ item_category: [category] });
        },
      },
      {
        type: 'choice',
        title: $t({ defaultMessage: '品牌' }),
        text: item.item_brand?.[0]?.brand_name,
        open: () => picked(pickProductBrand({ value: item.item_brand?.[0] }), (_, brand) => ({ item_brand: [brand] })),
      },
      {
        type: 'choice',
        title: $t({ defaultMessage: '部门' }),
        text: item.item_department?.[0]?.item_department_name,
        open: () =>
          picked(pickProductDepartment({ value: item.item_department?.[0] }), (_, department) => ({
            item_department: [department],
          })),
      },
      {
        type: 'options',
        title: $t({ defaultMessage: '商品类型' }),
        field: 'item_type',
        options: productTypeOptions(settings, item),
      },
      {
        type: 'options',
        title: $t({ defaultMessage: '成本核算方式' }),
        field: 'item_cost_mode',
        options: wordOptions(COST_MODES),
      },
      {
        type: 'choice',
        title: $t({ defaultMessage: '经营方式' }),
        text: inWords(item.item_method),
        open: () => pickMethod(itemApplication ? APPLIED_METHODS : ITEM_METHODS),
      },
    ],
  };
}

/**
 * Returns the rows for the tax code and its rates. Choosing a code sets the rates that it contains. Clearing it clears
 * both rates.
 */
function taxRows(item: Values, { session }: ProductContext): Row[] {
  const needs = (field: keyof typeof companySpecialRule) =>
    companySpecialRule[field].includes(session.unionUser.company.id);
  const { tax_code } = item;
  return [
    {
      type: 'choice',
      title: $t({ defaultMessage: '税收编码' }),
      required: needs('tax_code'),
      text: tax_code,
      open: () =>
        picked(
          pickTaxCode({ value: tax_code ? { tax_code } : undefined, clearable: !needs('tax_code') }),
          (held, { tax_code: chosen, in_tax, out_tax }) => ({
            tax_code: chosen,
            item_in_tax: chosen ? (in_tax ?? held.item_in_tax) : undefined,
            item_out_tax: chosen ? (out_tax ?? held.item_out_tax) : undefined,
          }),
        ),
    },
    {
      type: 'number',
      title: $t({ defaultMessage: '进项税率%' }),
      field: 'item_in_tax',
      precision: 2,
      emptyAs: 'nothing',
      required: needs('item_in_tax'),
    },
    {
      type: 'number',
      title: $t({ defaultMessage: '销项税率%' }),
      field: 'item_out_tax',
      precision: 2,
      emptyAs: 'nothing',
      required: needs('item_out_tax'),
    },
  ];
}

/** Returns the rows for the branches that may sell and request the goods, for labels and for taxes. */
export function productRangeRows(item: Values, context: ProductContext): Group {
  const { user } = context.session;
  const { scope_list = [], request_templates = [], item_tag_relations = [] } = item;
  return {
    rows: [
      {
        type: 'link',
        title: $t({ defaultMessage: '经营范围' }),
        text: joinedNames(scope_list.map(({ business_scope_name }) => business_scope_name)),
        readable: true,
        open: (isEditable) =>
          picked(
            pickBusinessScopes({
              center_branch_flag: user.branchNum === HEAD_OFFICE,
              branch_id: user.branchUserCenterId,
              value: scope_list,
              editable: isEditable && may('经营范围-编辑'),
            }),
            (_, chosen) => ({ scope_list: chosen }),
          ),
      },
      {
        type: 'link',
        title: $t({ defaultMessage: '要货模板' }),
        text: joinedNames(request_templates.map(({ branch_item_name }) => branch_item_name)),
        readable: true,
        open: (isEditable) =>
          picked(
            pickRequestOrderTemplates({
              value: request_templates,
              editable: isEditable && may('门店要货模板-编辑'),
            }),
            (_, chosen) => ({ request_templates: chosen }),
          ),
      },
      {
        type: 'choice',
        title: $t({ defaultMessage: '商品标签' }),
        text: joinedNames(item_tag_relations.map(({ item_tag }) => item_tag.tag_name)),
        open: () =>
          picked(pickProductTags({ value: item_tag_relations.map(({ item_tag }) => item_tag) }), (_, tags) => ({
            item_tag_relations: tags.map((item_tag) => ({ item_tag })),
          })),
      },
      ...taxRows(item, context),
    ],
  };
}

const KINDS = { TEXT: 'text', DATE: 'date', PARAM: 'options' } as const;

/** Returns the rows for additional attributes. Choices without options are left out. */
export const propertyRows = ({ properties }: Values, { settings }: ProductContext): Group => ({
  title: $t({ defaultMessage: '拓展属性' }),
  rows: (settings.property_list ?? []).map((property): Row | false => {
    const { sort_num, extended_property_name: title, required_flag: required, params } = property;
    const kind = KINDS[property.extended_property_type_enum ?? 'TEXT'] ?? 'text';
    return (
      (kind !== 'options' || !!params?.length) &&
      attributeRow<Values>({
        title,
        required,
        kind,
        options: wordOptions(params ?? []),
        maxLength: 200,
        value: properties[sort_num],
        follow: (held, value) => ({ properties: { ...held.properties, [sort_num]: value } }),
      })
    );
  }),
});
