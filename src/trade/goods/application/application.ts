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

/** The size and volume of one product. */
interface ItemArea {
  posItemAreaLength?: number;
  posItemAreaWidth?: number;
  posItemAreaHigh?: number;
  /** The product of length, width and height. */
  posItemAreaSize?: number;
}

/**
 * The terms between the shops and the supplier, with rates as fractions. Other fields of the back office stay
 * unchanged.
 */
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

/** Goods without a number, as they don't exist yet. */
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

/** A shop's application for goods that the account set doesn't have yet. */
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

/** Fields of the draft for the terms with the supplier, without the rates. */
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
    // Other fields, such as the number of the goods, don't belong to the record.
    ...pick(dealings, DEALINGS),
    grossRate: inPercent(grossRate),
    specialGrossRate: inPercent(specialGrossRate),
    supplier: goods.supplier ?? supplier ?? supplierDTO,
    posItemArea: goods.posItemArea,
    images,
  };
}

/**
 * Returns the terms from the opening of the application, without the agreements. They are the start for another
 * supplier.
 */
export const openDealings = (opened: GoodsApplicationDraft): Partial<GoodsApplicationDraft> => ({
  ...Object.fromEntries([...DEALINGS, ...RATES].map((field) => [field, opened[field]])),
  supplierAgreements: [],
  managementStyleType: '',
});

/** Fields of the draft that only the editor uses. */
const EDITOR_ONLY = [
  'images',
  'itemExtends',
  'profit',
  'itemScopes',
  'itemNum',
  'manageTemplates',
  'supplierAgreement',
] as const;

/** Returns the application for saving, with the edited goods. */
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
      posItemKits: membersOf(draft.posItemKits, 0),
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

/**
 * Returns the goods of an application for a read-only view. Their own barcode stands first, as in records of the
 * archive.
 */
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

/** Changes a length and recalculates the volume. */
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
