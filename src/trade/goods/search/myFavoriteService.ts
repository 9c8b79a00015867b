import { afterLook, isListed, once } from '#/documents/takeOnce';
import { goodsLookups } from '#/services/goods/goodsLookups';
import { backOffice } from '#/services/http/calls';
import { type Paging, paging } from '#/services/http/paging';

const flags = backOffice('/vireon-center/v2/basic/posItemFlag', 'content');

const TYPE = '关注模板';

/** A named list of goods that a user follows. */
export interface FocusTemplate {
  itemFlagNum: number;
  itemFlagName: string;
  itemFlagType: string;
  branchNum: number;
  /** Only present when a single template is read. */
  itemFlagDetails?: { itemNum: number }[];
}

const findTemplates = flags.getList<FocusTemplate, Paging & { type: string; var: string }>('/all');
export const getTemplates = (name: string, page: number, limit: number): Promise<FocusTemplate[]> =>
  findTemplates({ ...paging(page, limit), type: TYPE, var: name });

export const getTemplate = flags.get<FocusTemplate, number>((itemFlagNum) => `/${itemFlagNum}`);

interface TemplateForm {
  branchNum: number;
  itemFlagName: string;
  /** Absent for a new template. */
  itemFlagNum?: number;
  itemFlagType?: string;
  itemNums: number[];
}
export const saveTemplate = flags.post<void, TemplateForm>('/save', {
  write: (form) => ({ itemFlagType: TYPE, ...form }),
});
/** Adds a template. After a lost reply it is found by its name. */
export const addTemplate = afterLook({
  name: 'template',
  call: (form: Omit<TemplateForm, 'itemFlagNum'>) => saveTemplate(form),
  look: isListed(({ itemFlagName }) => getTemplates(itemFlagName, 1, 100), 'itemFlagName', 'branchNum'),
});
/** Adds a product to these templates and removes it from all others. */
export const saveItemToTemplate = flags.post<void, { itemNum: number; itemFlagNums: number[] }>('/saveItem');
export const deleteTemplate = once(flags.post<void, { itemFlagNum: number }>('/delete'));

export const {
  getItems: getFavoriteGoods,
  searchItems: searchFavoriteGoods,
  getItemByScan: getFavoriteByBarcode,
} = goodsLookups({
  defaults: { queryItemImage: true },
  extra: 'posItemGrades,posImageDTOS',
  scanScope: paging(1, 1),
});
