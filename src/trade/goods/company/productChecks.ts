import { $t } from '#/services/text/intl';
import { barUnitCheck, firstOf, type GoodsCheck, kitCostCheck, remindCheck, validityCheck } from '#/trade/goods/checks';
import type { ExtendedProperty, ItemSpec, ProductEditorValues } from '#/trade/goods/company/companyGoods';
import { companySpecialRule } from '#/trade/goods/company/companyLists';
import type { ProductContext } from '#/trade/goods/company/productContext';
import {
  COMBINED_PRODUCTS,
  hasManyTillSpecs,
  JOINT_OPERATION,
  productLineOf,
} from '#/trade/goods/company/productKinds';
import { boundProblem, isSoldIn } from '#/trade/goods/company/specPrices';
import { conflictingUnits, packLabels } from '#/trade/goods/goodsUnits';
import { hasIllegalChars } from '#/trade/goods/illegalChars';

type Values = ProductEditorValues;
/** Saved applications have an id. */
type CheckedValues = Values & { apply_id?: number | string };

/** The units in addition to the base unit, in the order of comparison. */
export const UNITS = ['purchase', 'transfer', 'wholesale', 'inventory'] as const;
export type UnitKind = (typeof UNITS)[number];
export function unitLabels(): Record<UnitKind | 'assist', string> {
  const { Purchase: purchase, Transfer: transfer, Wholesale: wholesale, Inventory: inventory } = packLabels();
  return { purchase, transfer, wholesale, inventory, assist: $t({ defaultMessage: '辅助单位' }) };
}

function costModeChecks(
  { item_type, item_cost_mode = '' }: Values,
  line: ReturnType<typeof productLineOf>,
): GoodsCheck[] {
  if (item_type !== 'COMBINE_ITEM') return [];
  if (line === '零食')
    return [[item_cost_mode !== '加权平均法', $t({ defaultMessage: '组合商品对应成本核算方式必须为加权平均法' })]];
  return [kitCostCheck(line !== '其它', item_cost_mode)];
}

/** Returns the checks for fields that some companies require. */
function companyChecks(values: Values, { session }: ProductContext): GoodsCheck[] {
  const lacks = (field: keyof typeof companySpecialRule, isMissing: boolean) =>
    isMissing && companySpecialRule[field].includes(session.unionUser.company.id);
  const isNoRate = (rate?: number) => !((rate ?? -1) >= 0);
  return [
    [lacks('spec', !values.spec), $t({ defaultMessage: '请输入商品规格' })],
    [lacks('tax_code', !values.tax_code), $t({ defaultMessage: '请选择税收编码' })],
    [lacks('item_in_tax', isNoRate(values.item_in_tax)), $t({ defaultMessage: '请选择进项税率%' })],
    [lacks('item_out_tax', isNoRate(values.item_out_tax)), $t({ defaultMessage: '请选择销项税率%' })],
  ];
}

const unitsInBars = ({ item_bars = [] }: Values) => item_bars.flatMap(({ item_bar_unit }) => item_bar_unit || []);

/**
 * Joint operation goods have no stock. The editor checks that when the method is chosen, but saved applications may
 * differ.
 */
const isWronglyJoint = ({ apply_id, item_method, item_type }: CheckedValues): boolean =>
  !!apply_id && item_method === JOINT_OPERATION && item_type !== 'NONE_INVENTORY';

/** Returns the checks for the supplier. It is optional unless the company requires it or the terms have values. */
function supplierChecks(
  { supplier, store_item_supplier_dto: terms }: Values,
  { settings, itemApplication }: ProductContext,
): GoodsCheck[] {
  const saysTerms = Object.values(terms ?? {}).some(Boolean);
  const isWanted = !!supplier || saysTerms || (!itemApplication && !!settings.add_item_must_add_store_item_supplier);
  return [
    [isWanted && !supplier, $t({ defaultMessage: '请选择供应商' })],
    [isWanted && !terms?.management_style_type, $t({ defaultMessage: '请选择经营方式' })],
  ];
}

/**
 * Returns the first required attribute without a value. Choices without options are left out. In applications an
 * attribute may be missing, but an existing value can't be cleared.
 */
function missingProperty(
  { properties: held }: Values,
  { settings: { property_list = [] }, itemApplication }: ProductContext,
): string | undefined {
  const isAsked = ({ required_flag, extended_property_type_enum: type, params, sort_num }: ExtendedProperty) =>
    required_flag && (type !== 'PARAM' || !!params?.length) && (!itemApplication || held[sort_num] !== undefined);
  const missing = property_list.find((property) => isAsked(property) && !held[property.sort_num]);
  if (!missing) return undefined;
  const { extended_property_name: name, extended_property_type_enum: type = 'TEXT' } = missing;
  return type === 'TEXT'
    ? $t({ defaultMessage: '请输入{name}' }, { name })
    : $t({ defaultMessage: '请选择{name}' }, { name });
}

/** Checks that units with the same name have the same rate. */
function unitProblem(values: Values): string | undefined {
  const labels = unitLabels();
  const conflict = conflictingUnits(
    ([...UNITS, 'assist'] as const).map((unit) => ({
      label: labels[unit],
      unit: values[`item_${unit}_unit`] || undefined,
      rate: values[`item_${unit}_rate`],
    })),
  );
  if (!conflict) return undefined;
  const [{ label: later }, { label: earlier }] = conflict;
  return $t({ defaultMessage: '【{unit1}，{unit2}】换算率不一致' }, { unit1: earlier, unit2: later });
}

const nameIn = ({ spec_name }: ItemSpec): string => (spec_name ? `【${spec_name}】` : '');

const priceProblem = (specs: readonly ItemSpec[]): string | undefined =>
  specs
    .filter((spec) => isSoldIn(spec, 'OFFLINE'))
    .map((spec) => boundProblem(spec, nameIn(spec), $t({ defaultMessage: '、' })))
    .find(Boolean);

function specProblem(values: Values): string | undefined {
  const { item_spec_list: specs, item_type } = values;
  if (!specs.length) return undefined;
  const rateless = specs.findLast(({ convert_rate }) => !convert_rate);
  const main = specs.find(({ main_spec_flag }) => main_spec_flag);
  const atTills = specs.filter((spec) => isSoldIn(spec, 'OFFLINE'));
  return (
    firstOf([
      [!!rateless, $t({ defaultMessage: '请输入规格{name}换算率' }, { name: nameIn(rateless ?? {}) })],
      [!main, $t({ defaultMessage: '基础规格需要设置第一条为主规格' })],
      [!!main && !isSoldIn(main, 'OFFLINE'), $t({ defaultMessage: '主规格的应用范围必须包含线下' })],
      [
        !hasManyTillSpecs(item_type) && atTills.length > 1,
        $t({
          defaultMessage:
            '非库存商品、成分商品、组合商品、制单组合商品、自定义组合商品，只能有一条规格可勾选线下应用范围',
        }),
      ],
    ]) ?? priceProblem(specs)
  );
}

/** With both assist settings, wholesale specs may only use the assist unit or the wholesale unit. */
function wholesaleProblem(values: Values, { session }: ProductContext): string | undefined {
  const { enableAssistUnit, enableAssistQty } = session.setting;
  const { item_assist_unit, item_wholesale_unit, item_spec_list } = values;
  if (!item_assist_unit || !enableAssistUnit || !enableAssistQty) return undefined;
  const strange = item_spec_list.find(
    (spec) =>
      !spec.main_spec_flag &&
      isSoldIn(spec, 'WHOLESALE') &&
      ![item_assist_unit, item_wholesale_unit].includes(spec.spec_unit_name),
  );
  return strange && $t({ defaultMessage: '批发规格{name}的单位必须是辅助单位或批发单位' }, { name: nameIn(strange) });
}

/** Returns why a record can't be saved. `hasSupplier` tells whether the form shows the terms with the supplier. */
export function productProblem(
  values: CheckedValues,
  context: ProductContext,
  hasSupplier: boolean,
): string | undefined {
  const isCombined = values.item_type === 'COMBINE_ITEM';
  return (
    firstOf([
      [!values.item_name?.trim(), $t({ defaultMessage: '请输入商品名称' })],
      [hasIllegalChars(values.item_name ?? ''), $t({ defaultMessage: '商品名称包含非法字符' })],
      ...companyChecks(values, context),
      barUnitCheck(unitsInBars(values), [values.unit_name, ...UNITS.map((unit) => values[`item_${unit}_unit`])]),
      validityCheck(values.valid_period),
      remindCheck(values.item_remind_period),
      ...costModeChecks(values, productLineOf(context.session.user)),
      [!isCombined && isWronglyJoint(values), $t({ defaultMessage: '联营商品的商品类型只能选择非库存商品！' })],
      ...(hasSupplier && !isCombined ? supplierChecks(values, context) : []),
    ]) ??
    missingProperty(values, context) ??
    unitProblem(values) ??
    specProblem(values) ??
    (context.itemApplication ? undefined : wholesaleProblem(values, context))
  );
}

/** Returns a warning for the question before a save. */
export const productWarning = ({ item_type, combine_item_list }: Values): string | undefined =>
  COMBINED_PRODUCTS.includes(item_type) && !combine_item_list?.length
    ? $t({ defaultMessage: '组合明细商品为空' })
    : undefined;
