import { isWeight } from '#/services/goods/units';
import { omit } from '#/services/http/pick';
import { getSession } from '#/services/session/session';
import type { DepartmentRecord, ItemSpec } from '#/trade/goods/company/companyGoods';
import {
  cn2py,
  getProductBaseParameters,
  getProductDepartmentTotalList,
  getVioRequestTemplateList,
} from '#/trade/goods/company/newGoodsInfoService';
import { fromTemplate, readRecord, withoutNumbers } from '#/trade/goods/company/openProduct';
import {
  APPLICATION_FIELDS,
  type NewProductApplication,
  PosItemStatus,
} from '#/trade/goods/companyApplication/application';
import { getNewProductionTemplate } from '#/trade/goods/companyApplication/newProductApplicationService';
import {
  applicationIn,
  type OpenedApplication,
  withProductSupplier,
} from '#/trade/goods/companyApplication/openApplication';

/**
 * Returns the template's department if it is one of the user's, or else the user's first one. `own` holds names joined
 * by ",".
 */
function departmentOf(
  { item_department = [] }: NewProductApplication,
  departments: readonly DepartmentRecord[],
  own: string,
): DepartmentRecord[] {
  const names = own.split(',').filter(Boolean);
  const [wanted] = item_department.map(({ item_department_name }) => item_department_name);
  const name = wanted && (!names.length || names.includes(wanted)) ? wanted : names[0];
  return departments.filter(({ item_department_name }) => item_department_name === name);
}

/**
 * Returns the goods for a new application, from the template or with default values. Goods sold by weight are marked as
 * weighed.
 */
export function fromApplicationTemplate(
  template: NewProductApplication | undefined,
  departments: readonly DepartmentRecord[],
  ownDepartments = '',
): NewProductApplication {
  const { item_num: _, ...goods } = fromTemplate(template && omit(template, APPLICATION_FIELDS));
  const weighed = isWeight(goods.unit_name ?? '');
  return {
    ...goods,
    item_department: departmentOf(goods, departments, ownDepartments),
    ...(weighed && {
      item_weight_flag: true,
      item_spec_list: goods.item_spec_list?.map((spec) => ({ ...spec, weight_flag: true })),
    }),
  };
}

/** Returns the goods with another name, also in the main spec. */
export function renamedProduct(item: NewProductApplication, name: string, pinyin: string): NewProductApplication {
  const rename = (spec: ItemSpec): ItemSpec =>
    spec.main_spec_flag ? { ...spec, spec_name: name, spec_pinyin: pinyin } : spec;
  return { ...item, item_name: name, pinyin, item_spec_list: item.item_spec_list?.map(rename) };
}

/** Returns a new application for the editor, based on similar goods or on the user's template. */
export async function newProductApplication(name: string, similarItemNum?: number): Promise<OpenedApplication> {
  const { user, unionUser } = getSession();
  const [pinyin, settings, template, requestTemplates, departments, similar] = await Promise.all([
    name ? cn2py(name) : '',
    getProductBaseParameters(),
    getNewProductionTemplate(unionUser.id),
    getVioRequestTemplateList(),
    getProductDepartmentTotalList({ keyword: '', enable_flag: true }),
    similarItemNum === undefined ? undefined : readRecord(similarItemNum).then(withProductSupplier),
  ]);
  const settingParams = settings ?? {};
  const item = similar
    ? withoutNumbers(similar)
    : fromApplicationTemplate(template && applicationIn(template, settingParams), departments, user.appUserDepartment);
  return {
    item: {
      ...(name ? renamedProduct(item, name, pinyin) : item),
      apply_positem_state_code: PosItemStatus.AUDITING,
    },
    settingParams,
    requestTemplates,
  };
}
