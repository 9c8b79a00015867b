import type { GalleryImage } from '#/services/documents/images';
import type { GoodsInfoItem, PosItemParam } from '#/services/goods/goodsInfo';
import type { GoodsInfoForm } from '#/services/goods/goodsInfoService';
import type { ManagementTemplate } from '#/services/goods/goodsService';
import type { GoodsGrade, GoodsImage, KitMember } from '#/services/goods/records';
import { product, quotient, round } from '#/services/numbers/round';
import type { Supplier } from '#/services/partners/partners';
import type { SupplierAgreement } from '#/services/partners/supplierAgreementService';
import { grossRate } from '#/trade/goods/markup';

/** A grade. New ones have no number. */
export type GradeLine = Omit<GoodsGrade, 'itemGradeNum'> & { itemGradeNum?: number };

export type SalesChannel = 'OFFLINE' | 'ONLINE' | 'WHOLESALE';

export type KnownSupplier = Pick<Supplier, 'supplierNum' | 'supplierName'>;
export type KnownAgreement = Pick<SupplierAgreement, 'supplierAgreementNo'> & Partial<SupplierAgreement>;

/** The values of a record's editor. Markups are the numbers that the user sees, and a hundredth of them is saved. */
export interface GoodsDraft extends Omit<GoodsInfoItem, 'posItemGrades'> {
  posItemGrades?: GradeLine[];
  itemExtends: PosItemParam[];
  images: GalleryImage[];
  /** The profit rate of the standard price, in percent. */
  profit: number;
  itemScopes: SalesChannel[];

  manageTemplates?: ManagementTemplate[];
  supplier?: KnownSupplier;
  supplierAgreement?: KnownAgreement;
  supplierAgreements?: KnownAgreement[];
  /** Terms between the shops and the supplier of new goods, with rates in percent. */
  managementStyleType?: string;
  storeItemSupplierDefault?: boolean;
  storeItemSupplierMin?: number;
  grossRate?: number;
  specialGrossRate?: number;
}

/** The record for opening an editor. New goods and copies have no number and may lack other fields. */
export type GoodsOpened = Partial<Omit<GoodsInfoItem, 'posItemGrades'>> &
  Pick<GoodsDraft, 'manageTemplates' | 'posItemGrades'>;

/** A record for a read-only view. Goods of an application have grades without numbers. */
export type ShownGoods = GoodsOpened & Pick<GoodsInfoItem, 'itemNum' | 'itemCode' | 'itemName' | 'itemUnit'>;

export const isNew = ({ itemNum }: Pick<GoodsDraft, 'itemNum'>): boolean => !itemNum;

export const inPercent = (share: number | undefined): number => product(share ?? 0, 100);
export const hundredth = (figure: number | undefined): number => quotient(figure ?? 0, 100);

const galleryOf = (pictures: GoodsImage[] = []): GalleryImage[] =>
  pictures.map(({ posImageId, posImageUrl }) => ({ id: posImageId, url: posImageUrl, deleted: false }));

/** The price for calculating the profit rate. */
export type GrossBase = 'itemCostPrice' | 'itemTransferPrice';
export const grossBaseOf = ({ saleGrossCalcType }: { saleGrossCalcType: string }): GrossBase =>
  saleGrossCalcType === '按进货价' ? 'itemCostPrice' : 'itemTransferPrice';

export function goodsDraftOf(item: GoodsOpened, itemExtends: PosItemParam[], base: GrossBase): GoodsDraft {
  const { itemRegularPrice = 0, itemBarcode, itemBars = [], itemScope } = item;
  return {
    itemCode: '',
    itemName: '',
    itemUnit: '',
    ...item,
    itemNum: item.itemNum ?? 0,
    itemExtends,
    managementStyleType: undefined,
    itemTransferGross: inPercent(item.itemTransferGross),
    itemWholesaleGross: inPercent(item.itemWholesaleGross),
    images: galleryOf(item.posImageDTOS),
    profit: round(grossRate(itemRegularPrice, item[base]), 4),
    itemBars: itemBars.filter(({ itemBarCode }) => itemBarCode && itemBarCode !== itemBarcode),
    itemScopes: (itemScope || 'OFFLINE').split(',').filter(Boolean) as SalesChannel[],
  };
}

/** Returns the members for saving, without the records of their goods. */
export const membersOf = (members: KitMember[] | undefined, itemNum: number | undefined): KitMember[] | undefined =>
  members?.map(({ kitItemNum, posItemKitAmount, posItemAmountUnFixed }) => ({
    itemNum,
    kitItemNum,
    posItemKitAmount,
    posItemAmountUnFixed,
  }));

/** Returns the ids of pictures that the user has removed. */
export const removedPictures = ({ images, posImageDTOS = [] }: GoodsDraft): number[] => {
  const kept = images.flatMap(({ id, deleted }) => (deleted ? [] : [id]));
  return posImageDTOS.map(({ posImageId }) => posImageId).filter((id) => !kept.includes(id));
};

/** Returns the record for saving. With `hasShopSupplier` it contains the terms between the shops and the supplier. */
export function recordOf(draft: GoodsDraft, appPosImages: GoodsImage[], hasShopSupplier: boolean): GoodsInfoForm {
  const { supplier, supplierAgreement, supplierAgreements, manageTemplates, itemScopes, ...item } = draft;
  const { grossRate: rate, specialGrossRate, ...rest } = item;
  const itemNum = item.itemNum || undefined;
  const removed = removedPictures(draft);
  return {
    ...rest,
    itemNum,
    supplierNum: supplier?.supplierNum,
    supplierAgreementNo: supplierAgreement?.supplierAgreementNo,
    supplierAgreementNos: supplierAgreements?.length
      ? supplierAgreements.map(({ supplierAgreementNo }) => supplierAgreementNo)
      : undefined,
    managementTemplateNums: manageTemplates?.map(({ managementTemplateNum }) => managementTemplateNum),
    posItemKits: membersOf(item.posItemKits, itemNum),
    // The pictures of a copy are those of the original.
    posImageDTOS: itemNum
      ? item.posImageDTOS
      : item.posImageDTOS?.filter(({ posImageId }) => !removed.includes(posImageId)),
    itemTransferGross: hundredth(item.itemTransferGross),
    itemWholesaleGross: hundredth(item.itemWholesaleGross),
    itemScope: itemScopes.join(',') || false,
    ...(hasShopSupplier && { grossRate: hundredth(rate), specialGrossRate: hundredth(specialGrossRate) }),
    appPosImages,
  };
}

/** Fields that new goods don't copy from a template. */
export const OWN_FIELDS = [
  'itemName',
  'itemPinyin',
  'itemCode',
  'itemBarcode',
  'itemBars',
  'posItemKits',
  'posItemGrades',
  'images',
] as const satisfies (keyof GoodsDraft)[];

/** Returns the record as a template for new goods: without its lists, and with the fixed markups. */
export const modelOf = (draft: GoodsDraft): GoodsInfoForm => ({
  ...draft,
  itemBars: [],
  posItemKits: [],
  posItemGrades: [],
  itemTransferGross: draft.itemTransferFixedGross ? hundredth(draft.itemTransferGross) : 0,
  itemWholesaleGross: draft.itemWholesaleFixedGross ? hundredth(draft.itemWholesaleGross) : 0,
  itemScope: draft.itemScopes.join(',') || undefined,
});
