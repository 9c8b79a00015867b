import type { GalleryImage } from '#/services/documents/images';
import type { GoodsInfoItem, PosItemParam } from '#/services/goods/goodsInfo';
import type { GoodsInfoForm } from '#/services/goods/goodsInfoService';
import type { ManagementTemplate } from '#/services/goods/goodsService';
import type { GoodsGrade, GoodsImage, KitMember } from '#/services/goods/records';
import { product, quotient, round } from '#/services/numbers/round';
import type { Supplier } from '#/services/partners/partners';
import type { SupplierAgreement } from '#/services/partners/supplierAgreementService';
import { grossRate } from '#/trade/goods/markup';

/** A grade has no number until it is saved. */
export type GradeLine = Omit<GoodsGrade, 'itemGradeNum'> & { itemGradeNum?: number };

export type SalesChannel = 'OFFLINE' | 'ONLINE' | 'WHOLESALE';

export type KnownSupplier = Pick<Supplier, 'supplierNum' | 'supplierName'>;
export type KnownAgreement = Pick<SupplierAgreement, 'supplierAgreementNo'> & Partial<SupplierAgreement>;

/** What the editor of a master record works on. Markups are the figures that the user sees. */
export interface GoodsDraft extends Omit<GoodsInfoItem, 'posItemGrades'> {
  posItemGrades?: GradeLine[];
  itemExtends: PosItemParam[];
  images: GalleryImage[];
  /** The gross-profit rate of the standard price, in percent. */
  profit: number;
  itemScopes: SalesChannel[];

  manageTemplates?: ManagementTemplate[];
  supplier?: KnownSupplier;
  supplierAgreement?: KnownAgreement;
  supplierAgreements?: KnownAgreement[];
  /** How the shops deal with the supplier of new goods; rates in percent. */
  managementStyleType?: string;
  storeItemSupplierDefault?: boolean;
  storeItemSupplierMin?: number;
  grossRate?: number;
  specialGrossRate?: number;
}

/** What an editor is opened with. New goods, and copies, have no number and may lack the rest. */
export type GoodsOpened = Partial<Omit<GoodsInfoItem, 'posItemGrades'>> &
  Pick<GoodsDraft, 'manageTemplates' | 'posItemGrades'>;

/** A record to be read. The goods of an application have grades without numbers. */
export type ShownGoods = GoodsOpened & Pick<GoodsInfoItem, 'itemNum' | 'itemCode' | 'itemName' | 'itemUnit'>;

export const isNew = ({ itemNum }: Pick<GoodsDraft, 'itemNum'>): boolean => !itemNum;

export const inPercent = (share: number | undefined): number => product(share ?? 0, 100);
export const hundredth = (figure: number | undefined): number => quotient(figure ?? 0, 100);

const galleryOf = (pictures: GoodsImage[] = []): GalleryImage[] =>
  pictures.map(({ posImageId, posImageUrl }) => ({ id: posImageId, url: posImageUrl, deleted: false }));

/** The price that the gross-profit rate is measured against. */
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

/** The members as they are saved: without the goods that they are shown with. */
export const membersOf = (members: KitMember[] | undefined, itemNum: number | undefined): KitMember[] | undefined =>
  members?.map(({ kitItemNum, posItemKitAmount, posItemAmountUnFixed }) => ({
    itemNum,
    kitItemNum,
    posItemKitAmount,
    posItemAmountUnFixed,
  }));

/** Pictures that the record had when it was opened, and that the user has removed since. */
export const removedPictures = ({ images, posImageDTOS = [] }: GoodsDraft): number[] => {
  const kept = images.flatMap(({ id, deleted }) => (deleted ? [] : [id]));
  return posImageDTOS.map(({ posImageId }) => posImageId).filter((id) => !kept.includes(id));
};

/** The record as it is saved. `hasShopSupplier` says whether the shops' dealings with the supplier belong to it. */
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
    // A copy begins with the pictures of the goods that it was made from.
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

/** What new goods don't take from a model. */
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

/** The record as a model for new goods: without its lines, and with the markups that are locked. */
export const modelOf = (draft: GoodsDraft): GoodsInfoForm => ({
  ...draft,
  itemBars: [],
  posItemKits: [],
  posItemGrades: [],
  itemTransferGross: draft.itemTransferFixedGross ? hundredth(draft.itemTransferGross) : 0,
  itemWholesaleGross: draft.itemWholesaleFixedGross ? hundredth(draft.itemWholesaleGross) : 0,
  itemScope: draft.itemScopes.join(',') || undefined,
});
