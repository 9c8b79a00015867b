import { omit, pick } from '#/services/http/pick';
import { $t } from '#/services/text/intl';
import type { ExtendedProperty, ProductEditorValues, ProductSettingParams } from '#/trade/goods/company/companyGoods';
import { keptPictures, openedValues, sentFields, trimmed } from '#/trade/goods/company/editorValues';
import { productWarning } from '#/trade/goods/company/productChecks';
import {
  APPLICATION_FIELDS,
  type ApplicationFields,
  type ApplicationForm,
  type AskingBranch,
  type NewProductApplication,
} from '#/trade/goods/companyApplication/application';

/** What the editor of an application works on. */
export type ApplicationValues = ProductEditorValues & ApplicationFields;

/**
 * An application as its editor opens it. A supplier that is only numbered stays with the goods; terms without any
 * supplier are none.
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
  /** The id of the company's user who saves. */
  userId: number;
  /** Where that user works. */
  branch: AskingBranch;
}

/** The application as it is sent. All its pictures are stored before. */
export function companyApplicationForm(
  values: ApplicationValues,
  { properties = [], userId, branch }: Saving,
): ApplicationForm {
  const { item_spec_list, ...sent } = sentFields(values, userId);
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

/** What the user's further applications begin with. */
export const templateForm = (form: ApplicationForm, userId: number) => ({
  ...omit(form, APPLICATION_FIELDS),
  company_user_id: userId,
});

/** What a user does with an application. `repass` lets the goods centre make new codes first. */
export type CompanyApplicationStep = 'save' | 'pass' | 'repass' | 'reject';

/** What is asked before a step. It begins with what the user should know. */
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
 * What a refused pass means to the user. The goods centre says only in words that other goods have the code or the
 * barcode. `renews` is for companies whose goods centre makes another one: the text asks whether it should.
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
