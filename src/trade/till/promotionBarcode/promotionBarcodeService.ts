import { once } from '#/documents/takeOnce';
import { backOffice } from '#/services/http/calls';
import { eitherRight } from '#/services/rights/may';
import type { PosVariantNum } from '#/trade/till/posVariant';

const retail = backOffice('/vireon-retail/quorix.retail.business.limittimepolicybarcode.', 'result');

export const EDIT_BARCODES = eitherRight('限时促销条码编辑', '促销管理-促销活动-限时促销条码-编辑');

export type BarcodeOffer = 'DISCOUNT' | 'ONE_PRICE';

/** A barcode to create. */
export interface BarcodeEntry {
  date_from: string;
  date_to: string;
  policy_type: BarcodeOffer;
  /** The part of the price that the customer pays. */
  discount_rate?: number;
  /** The quantity for the fixed price, and that price. */
  one_price_amount?: number;
  one_price_money?: number;
  memo: string;
  pos_variant_num: PosVariantNum;
}

/** A barcode with a promotion for a short time. */
export interface PromotionBarcode {
  barcode: string;
  /** Expired barcodes are still "IN_EFFECT". */
  barcode_state: 'IN_EFFECT' | 'CANCELED';
  policy_type: BarcodeOffer;
  discount_rate?: number;
  one_price_money?: number;
  pay_money?: number;
  discount_money?: number;
  regular_price?: number;
  date_from: string;
  date_to: string;
  item_num: number;
  item_code?: string;
  item_name: string;
  item_barcode?: string;
  item_brand?: string;
  item_addr?: string;
  item_category?: string;
  item_category_code?: string;
  item_unit?: string;
}

/** The service returns the new barcodes as texts or as records. */
type Created = string | Pick<PromotionBarcode, 'barcode'>;
export const limitTimePolicyBarcodeSave = retail.postList<
  Created,
  { branch_num: number; detail_saves: readonly BarcodeEntry[] }
>('save', { right: EDIT_BARCODES });

export interface BarcodeQuery {
  keywords: string;
  page_number: number;
  page_size: number;
  branch_num: number;
  start_time: string;
  end_time: string;
  barcode_state?: PromotionBarcode['barcode_state'];
  expired?: boolean;
}
export const limitTimePolicyBarcodePage = retail.postList<PromotionBarcode, BarcodeQuery>('page');

interface KnownBarcodes {
  branch_num: number;
  barcodes: readonly string[];
}
export const limitTimePolicyBarcodeFindCode = retail.postList<PromotionBarcode, KnownBarcodes>('findbycode');
export const limitTimePolicyBarcodeBatchCancel = once(
  retail.post<void, KnownBarcodes>('batchcancel', { right: EDIT_BARCODES }),
  async (sent: KnownBarcodes) => {
    const found = await limitTimePolicyBarcodeFindCode(sent);
    return found.length > 0 && found.every(({ barcode_state }) => barcode_state === 'CANCELED');
  },
);
/** Deletes several promotion barcodes. @public */
export const limitTimePolicyBarcodeBatchDelete = once(retail.post<void, KnownBarcodes>('batchdelete'));
