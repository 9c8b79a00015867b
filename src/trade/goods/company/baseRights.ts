import { eitherRight, may, type Right } from '#/services/rights/may';

/** The prefix of all rights for the company's products. */
export const ARCHIVE = '档案设置-商品档案-基础商品档案-';
export const EDIT_CATEGORIES = '商品分类-基础档案商品分类-编辑';
export const DELETE_CATEGORIES = '商品分类-基础档案商品分类-删除';
export const EDIT_BRANDS = '档案设置-商品品牌-编辑';
export const EDIT_DEPARTMENTS = '档案设置-商品部门-编辑';
export const EDIT_UNITS = '档案设置-基本单位-编辑';
export const EDIT_LOCATIONS = '档案设置-库位管理-编辑';
export const DELETE_LOCATIONS = '档案设置-库位管理-删除';
export const EDIT_APPLICATIONS = '档案设置-新品申请-编辑';
export const AUDIT_APPLICATIONS = '档案设置-新品申请-审核';
export const DELETE_APPLICATIONS = '档案设置-新品申请-删除';

/** What companies on the older interface call the rights that they have, too. */
const OLDER: Record<string, string> = {
  [EDIT_UNITS]: '计量单位编辑',
  [EDIT_APPLICATIONS]: '新品申请编辑',
  [AUDIT_APPLICATIONS]: '新品申请审核',
  [DELETE_APPLICATIONS]: '新品申请删除',
};

/** Returns a right that any of these rights of the goods centre grants. */
export const baseRight = (...names: string[]): Right => eitherRight(OLDER[names[0]!], names, 'BASE_MIX');
export const mayInBase = (name: string): boolean => may(baseRight(name));
