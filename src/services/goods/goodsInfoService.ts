import {
  fullDetailFields,
  type GoodsInfoItem,
  goodsItemFields,
  type KitParent,
  type PosItemParam,
  type RequestTemplate,
} from '#/services/goods/goodsInfo';
import {
  type GoodsCriteria,
  type GoodsQuery,
  getGoods,
  getItemByBarCode,
  getItemsByField,
} from '#/services/goods/goodsService';
import { ownScope } from '#/services/goods/ownScope';
import type { GoodsGrade, GoodsImage, KitMember } from '#/services/goods/records';
import { backOffice } from '#/services/http/calls';
import { paging } from '#/services/http/paging';
import { getSession } from '#/services/session/session';

const basic = backOffice('/vireon-center/v2/basic', 'content');

const FIELDS = goodsItemFields.join(',');

/** Returns one product with all its data, or undefined if there is none. `extra` names further fields. */
export async function getFullItemDetail(query: GoodsQuery, extra: string[] = []): Promise<GoodsInfoItem | undefined> {
  const wanted = {
    querySaleCommission: true,
    queryKit: true,
    ...paging(1, 1),
    queryItemImage: true,
    queryItemHasMatrix: true,
    ...query,
  };
  const fields = new Set<string>([...goodsItemFields, ...fullDetailFields, ...extra]);
  return (await getItemsByField('', wanted, [...fields].join(',')))[0];
}

/** Requests all parts of a master record. The back office leaves out those that aren't requested. */
export const wholeRecord: GoodsQuery = {
  querySaleCommission: true,
  queryItemImage: true,
  queryKit: true,
  queryRequestTemplate: true,
  queryFindItemGrade: true,
  queryItemHasMatrix: true,
  queryItemLabel: true,
};

/** Returns the master record as the user's branch sees it, or undefined if the user may not see the product. */
export async function getItemDetail(itemNum: number): Promise<GoodsInfoItem | undefined> {
  const wanted = { ...wholeRecord, ...ownScope(), ...paging(1, 1), itemNumString: String(itemNum) };
  return (await getItemsByField('', wanted, FIELDS))[0];
}

/** Returns the first product with the barcode, or all of them with `limit: undefined`. */
export const getItemDetailByBarCode = (barcode: string, query: GoodsQuery = {}): Promise<GoodsInfoItem[]> =>
  getItemByBarCode(barcode, { ...wholeRecord, ...paging(1, 1), ...query }, FIELDS);

export const getGoodsInfo = (query: GoodsCriteria): Promise<GoodsInfoItem[]> => getGoods(query, goodsItemFields);

export const searchGoodsInfo = (
  keywords: string,
  page: number,
  limit: number,
  query: GoodsQuery = {},
): Promise<GoodsInfoItem[]> => {
  const wanted = { queryItemImage: true, queryItemHasMatrix: true, ...ownScope(), ...paging(page, limit), ...query };
  return getItemsByField(keywords, wanted, FIELDS);
};

export const addDepartment = basic.post<void, { itemDepartmentName: string }>('/saveItemDepartment');

/** Rejects when another product has one of the barcodes, which are joined by ",". */
export const checkBarcode = basic.post<void, { itemNum?: number; itemBarcode: string }>('/checkItemBarcode', {
  write: ({ itemNum, itemBarcode }) => (itemNum ? { itemNum, itemBarcode } : { itemBarcode }),
});
/** Rejects when another product has the code. */
export const checkItemcode = basic.post<void, { itemCode: string }>('/checkItemCode');

/** Returns the next free code of a category, with its leading zeros. */
export const generateItemCode = basic.get<string, string>((categoryCode) => `/getItemCode/${categoryCode}`);

export const deleteGoods = basic.post<void, { itemNum: number }>('/deleteItem', { right: '商品档案删除' });

/** The combined goods that hold this one. */
export const getKitParentItems = basic.getList<KitParent, number>((itemNum) => `/findKitParentItems/${itemNum}`);

/** Returns the extension attributes of the account set. Attributes with choices are left out while they have none. */
export const getPosItemParam = basic.getList<PosItemParam>('/posItemParam/find', {
  read: (params: PosItemParam[]) =>
    params.filter(({ itemExtendType, itemExtendValues }) => itemExtendType !== '参数' || itemExtendValues?.length),
});

export const getRequestTemplates = basic.getList<RequestTemplate, { branchNum?: number } | undefined>(
  '/findRequestTemplate',
);

/** A master record in the form of a save. Without a number it becomes a new product. */
export interface GoodsInfoForm extends Omit<Partial<GoodsInfoItem>, 'posItemKits' | 'posItemGrades' | 'itemScope'> {
  posItemKits?: KitMember[];
  posItemGrades?: Partial<GoodsGrade>[];
  itemScope?: string | false;
  /** New pictures, as their upload returned them. */
  appPosImages?: GoodsImage[];
  supplierNum?: number;
  supplierAgreementNo?: string;
  supplierAgreementNos?: string[];
  managementTemplateNums?: number[];
  managementStyleType?: string;
  storeItemSupplierDefault?: boolean;
  storeItemSupplierMin?: number;
  grossRate?: number;
  specialGrossRate?: number;
}

const signed = (item: GoodsInfoForm) => {
  const { userName, branchNum } = getSession().user;
  return { ...item, appUserName: userName, branchNum };
};

const asEdited = { right: '商品档案编辑', write: signed };
export const saveGoods = basic.post<void, GoodsInfoForm>('/saveOrUpdateItem', asEdited);

/** The initial values of new goods. */
export const getGoodsTemplates = basic.get<GoodsInfoItem | undefined>('/findPosItemModel');
export const saveGoodsTemplates = basic.post<void, GoodsInfoForm>('/savePosItemModel', asEdited);
