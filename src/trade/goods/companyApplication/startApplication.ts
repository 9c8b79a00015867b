import { omit } from '#/services/http/pick';
import { getSession } from '#/services/session/session';
import type { DepartmentRecord, ItemSpec } from '#/trade/goods/company/companyGoods';
import {
  getProductBaseParameters,
  getProductDepartmentTotalList,
  getVioRequestTemplateList,
} from '#/trade/goods/company/newGoodsInfoService';
import { fromTemplate, readRecord, withoutNumbers } from '#/trade/goods/company/openProduct';
import { shortCodeOf } from '#/trade/goods/company/useShortCode';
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
import { isWeight } from '#/trade/goods/goodsUnits';

/** The template's department where the user works for it, else the user's first one. `own` are names joined by ",". */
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

/** What a shop usually applies for: its template, or else plain goods. What is sold by weight is weighed. */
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

/** The goods under another name, which its main spec repeats. */
export function renamedProduct(item: NewProductApplication, name: string, pinyin: string): NewProductApplication {
  const rename = (spec: ItemSpec): ItemSpec =>
    spec.main_spec_flag ? { ...spec, spec_name: name, spec_pinyin: pinyin } : spec;
  return { ...item, item_name: name, pinyin, item_spec_list: item.item_spec_list?.map(rename) };
}

/** What the editor of a new application begins with: goods that are like the wanted ones, or else the user's template. */
export async function newProductApplication(name: string, similarItemNum?: number): Promise<OpenedApplication> {
  const { user, unionUser } = getSession();
  const [pinyin, settings, template, requestTemplates, departments, similar] = await Promise.all([
    shortCodeOf(name),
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
