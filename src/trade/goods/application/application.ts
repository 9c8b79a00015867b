import type { GalleryImage } from '#/services/documents/images';
import type { ManagementTemplate } from '#/services/goods/goodsService';
import { omit, pick } from '#/services/http/pick';
import { product } from '#/services/numbers/round';
import {
  type GoodsDraft,
  type GoodsOpened,
  type GrossBase,
  goodsDraftOf,
  hundredth,
  inPercent,
  type KnownAgreement,
  type KnownSupplier,
  membersOf,
  type ShownGoods,
} from '#/trade/goods/record/goodsDraft';

/** The kind of lock that an application has while it is open. */
export const APPLICATION_LOCK = '新品申请';

/** The room that one product takes. */
interface ItemArea {
  posItemAreaLength?: number;
  posItemAreaWidth?: number;
  posItemAreaHigh?: number;
  /** The product of the other three. */
  posItemAreaSize?: number;
}

/** How the shops deal with the supplier, with rates as parts of 1. What else the back office says stays as it is. */
interface StoreItemSupplier {
  supplierDTO?: KnownSupplier;
  supplierAgreements?: KnownAgreement[];
  managementStyleType?: string;
  grossRate?: number;
  specialGrossRate?: number;
  storeItemSupplierDefault?: boolean;
  storeItemSupplierMin?: number;
  storeItemSupplierCost?: number;
}

/** Goods that do not exist yet, and so have no number. */
export interface AppliedGoods extends Omit<GoodsOpened, 'manageTemplates'> {
  supplier?: KnownSupplier;
  posItemArea?: ItemArea;
  managementTemplates?: ManagementTemplate[];
  managementTemplateNums?: number[];
  requestTemplateNums?: number[];
  storeItemSupplier?: StoreItemSupplier;
}

export enum GoodsApplicationState {
  Pending = 1,
  Approved,
  Rejected,
}

/** A shop's wish for goods that the account set does not carry yet. */
export interface NewGoodsApplication {
  /** Empty before the first save. */
  applyPositemFid?: string;
  applyPositemCreator: string;
  applyPositemCreateTime: string;
  applyPositemMemo?: string;
  branchNum: number;
  branchName: string;
  state: { stateCode: GoodsApplicationState; stateName: string };
  supplier?: KnownSupplier;
  supplierNum?: number;
  posItemV2DTO: AppliedGoods;
}

export interface GoodsApplicationDraft extends GoodsDraft {
  posItemArea?: ItemArea;
}

/** What the draft says of the dealings with the supplier, beside the rates. */
const DEALINGS = [
  'supplierAgreements',
  'managementStyleType',
  'storeItemSupplierDefault',
  'storeItemSupplierMin',
  'storeItemSupplierCost',
] as const;
const RATES = ['grossRate', 'specialGrossRate'] as const;

export function draftOfApplication(
  { posItemV2DTO: goods, supplier }: NewGoodsApplication,
  images: GalleryImage[],
  base: GrossBase,
): GoodsApplicationDraft {
  const { grossRate, specialGrossRate, supplierDTO, ...dealings } = goods.storeItemSupplier ?? {};
  return {
    ...goodsDraftOf({ ...goods, itemNum: 0, manageTemplates: goods.managementTemplates }, [], base),
    // Its other fields, such as the number of its goods, aren't the record's.
    ...pick(dealings, DEALINGS),
    grossRate: inPercent(grossRate),
    specialGrossRate: inPercent(specialGrossRate),
    supplier: goods.supplier ?? supplier ?? supplierDTO,
    posItemArea: goods.posItemArea,
    images,
  };
}

/** The dealings as an application was opened with them, but without the agreements. Another supplier begins with these. */
export const openDealings = (opened: GoodsApplicationDraft): Partial<GoodsApplicationDraft> => ({
  ...Object.fromEntries([...DEALINGS, ...RATES].map((field) => [field, opened[field]])),
  supplierAgreements: [],
  managementStyleType: '',
});

/** What the editor knows beside the goods. */
const EDITOR_ONLY = [
  'images',
  'itemExtends',
  'profit',
  'itemScopes',
  'itemNum',
  'manageTemplates',
  'supplierAgreement',
] as const;

/** The application as it is saved, with the goods as they were edited. */
export function applicationOf(
  order: NewGoodsApplication,
  draft: GoodsApplicationDraft,
  hasDealings: boolean,
): NewGoodsApplication {
  const { supplier, manageTemplates, requestTemplates } = draft;
  const goods = omit(draft, [...EDITOR_ONLY, ...DEALINGS, ...RATES]) as AppliedGoods;
  return {
    ...order,
    applyPositemFid: order.applyPositemFid || undefined,
    supplierNum: supplier?.supplierNum,
    posItemV2DTO: {
      ...goods,
      posItemKits: membersOf(draft.posItemKits, undefined),
      itemTransferGross: hundredth(draft.itemTransferGross),
      itemWholesaleGross: hundredth(draft.itemWholesaleGross),
      itemScope: draft.itemScopes.join(','),
      managementTemplates: manageTemplates,
      managementTemplateNums: manageTemplates?.map(({ managementTemplateNum }) => managementTemplateNum),
      requestTemplateNums: requestTemplates?.map(({ requestTemplateNum }) => requestTemplateNum),
      storeItemSupplier: hasDealings
        ? {
            ...order.posItemV2DTO.storeItemSupplier,
            ...pick(draft, DEALINGS),
            supplierDTO: supplier,
            grossRate: hundredth(draft.grossRate),
            specialGrossRate: hundredth(draft.specialGrossRate),
          }
        : undefined,
    },
  };
}

/** The goods of an application, to be looked at. Their own barcode stands first, as in records of the archive. */
export function appliedGoodsRecord({ posItemV2DTO: goods }: NewGoodsApplication, images: GalleryImage[]): ShownGoods {
  const { itemBarcode = '', itemBars = [] } = goods;
  return {
    itemNum: 0,
    itemCode: '',
    itemName: '',
    itemUnit: '',
    ...goods,
    itemBars: [{ itemBarCode: itemBarcode }, ...itemBars.filter(({ itemBarCode }) => itemBarCode !== itemBarcode)],
    posImageDTOS: images.map(({ id, url }) => ({ posImageId: Number(id), posImageUrl: url })),
  };
}

/** Changes a length, and with it the room that the goods take. */
export function withLength(
  { posItemArea = {} }: GoodsApplicationDraft,
  side: 'Length' | 'Width' | 'High',
  length: number,
): Pick<GoodsApplicationDraft, 'posItemArea'> {
  const area = { ...posItemArea, [`posItemArea${side}`]: length };
  const { posItemAreaLength = 0, posItemAreaWidth = 0, posItemAreaHigh = 0 } = area;
  const posItemAreaSize = product(product(posItemAreaLength, posItemAreaWidth), posItemAreaHigh);
  return { posItemArea: { ...area, posItemAreaSize } };
}
