import { omit, pick } from '#/services/http/pick';
import { $t } from '#/services/text/intl';
import { trimmed } from '#/services/text/trimmed';
import type { ExtendedProperty, ProductEditorValues, ProductSettingParams } from '#/trade/goods/company/companyGoods';
import { keptPictures, openedValues, sharedFields } from '#/trade/goods/company/editorValues';
import { productWarning } from '#/trade/goods/company/productChecks';
import {
  APPLICATION_FIELDS,
  type ApplicationFields,
  type ApplicationForm,
  type AskingBranch,
  type NewProductApplication,
} from '#/trade/goods/companyApplication/application';

/** The values of an application's editor. */
export type ApplicationValues = ProductEditorValues & ApplicationFields;

/**
 * Returns an application for its editor. A supplier without a full record is kept with the goods. Terms without a
 * supplier are left out.
 */
export function applicationValues(item: NewProductApplication): ApplicationValues {
  const { store_item_supplier_dto: relation } = item;
  const { supplier_num, supplier_code, supplier_name } = relation ?? {};
  const supplier = supplier_num && { supplier_num, supplier_code, supplier_name };
  return {
    ...pick(item, APPLICATION_FIELDS),
    ...openedValues({
      ...item,
      store_item_supplier_dto: supplier ? { supplier_read_dto: supplier, ...relation } : undefined,
    }),
  };
}

interface Saving {
  properties?: readonly ExtendedProperty[];
  /** The id of the company's user. */
  userId: number;
  /** The branch of that user. */
  branch: AskingBranch;
}

/** Returns the application for sending. All its pictures are stored before. */
export function companyApplicationForm(
  values: ApplicationValues,
  { properties = [], userId, branch }: Saving,
): ApplicationForm {
  const { item_spec_list, ...sent } = sharedFields(values, userId);
  return trimmed({
    ...sent,
    ...branch,
    apply_branch_id: branch.branch_id,
    spec_list: item_spec_list,
    tag_list: (values.item_tag_relations ?? []).map(({ item_tag }) => item_tag.id),
    material_list: keptPictures(values),
    extended_property_list: properties.flatMap(({ id, sort_num }) => {
      const value = values.properties[sort_num];
      return value ? [{ id, value }] : [];
    }),
  });
}

/** Returns the template for the user's further applications. */
export const templateForm = (form: ApplicationForm, userId: number) => ({
  ...omit(form, APPLICATION_FIELDS),
  company_user_id: userId,
});

/** The user's action on an application. `repass` lets the goods centre create new codes first. */
export type CompanyApplicationStep = 'save' | 'pass' | 'repass' | 'reject';

/** Returns the question before a step. Warnings come first. */
export function stepQuestion(step: Exclude<CompanyApplicationStep, 'repass'>, values: ProductEditorValues) {
  const action = {
    save: $t({ defaultMessage: '保存' }),
    pass: $t({ defaultMessage: '审核' }),
    reject: $t({ defaultMessage: '驳回' }),
  }[step];
  const warning = productWarning(values);
  return {
    title: $t({ defaultMessage: '{action}商品' }, { action }),
    text: warning
      ? $t({ defaultMessage: '{warning}，是否继续{action}?' }, { warning, action })
      : $t({ defaultMessage: '请确认是否{action}商品?' }, { action }),
  };
}

type Generators = Pick<ProductSettingParams, 'item_code_generator_enable' | 'item_bar_generator_enable'>;

/**
 * Returns the text for an acceptance that was refused. The goods centre only reports a taken code or barcode in words.
 * `renews` is true if the goods centre can create another one; the text then asks whether it should.
 */
export function checkPassResult(
  message: string,
  { item_code, bar_code }: Pick<ProductEditorValues, 'item_code' | 'bar_code'>,
  { item_code_generator_enable, item_bar_generator_enable }: Generators,
): { text: string; renews: boolean } {
  const repeated = [
    { says: '商品代码重复', kind: $t({ defaultMessage: '代码' }), code: item_code, renews: item_code_generator_enable },
    { says: '商品条码重复', kind: $t({ defaultMessage: '条码' }), code: bar_code, renews: item_bar_generator_enable },
  ].find(({ says }) => message.includes(says));
  if (!repeated) return { text: message, renews: false };
  const { kind, code = '', renews = false } = repeated;
  const text = renews
    ? $t({ defaultMessage: '{message}，是否按{kind}规则重新生成' }, { message, kind })
    : $t({ defaultMessage: '商品{kind}[{code}]已存在，请修改后审核！' }, { kind, code });
  return { text, renews };
}
