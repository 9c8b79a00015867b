import dayjs from 'dayjs';
import type { StateTag } from '#/documents/DocumentRow';
import { serverNow } from '#/services/http/serverClock';
import { round } from '#/services/numbers/round';
import { may } from '#/services/rights/may';
import { $t } from '#/services/text/intl';
import {
  type BarcodeOffer,
  EDIT_BARCODES,
  type PromotionBarcode,
} from '#/trade/till/promotionBarcode/promotionBarcodeService';
import { rateText } from '#/trade/till/rateText';

export const mayEditBarcodes = (): boolean => may(EDIT_BARCODES);

/**
 * Returns the state of a barcode. The back office has no state for expired ones, so the end is compared with the clock.
 */
export function barcodeTag({ barcode_state, date_to }: PromotionBarcode): StateTag {
  if (barcode_state === 'CANCELED') return { type: 'disabled', text: $t({ defaultMessage: '已作废' }) };
  return dayjs(serverNow()).isAfter(date_to)
    ? { type: 'warning', text: $t({ defaultMessage: '已过期' }) }
    : { type: 'process', text: $t({ defaultMessage: '生效中' }) };
}

export const offerNames = (): Record<BarcodeOffer, string> => ({
  DISCOUNT: $t({ defaultMessage: '折扣' }),
  ONE_PRICE: $t({ defaultMessage: '一口价' }),
});

/** Returns the benefit of a barcode with its label. */
export const offerFact = ({ policy_type, discount_rate = 0, one_price_money = 0 }: PromotionBarcode) =>
  policy_type === 'DISCOUNT'
    ? ([$t({ defaultMessage: '折扣率：' }), rateText(discount_rate)] as const)
    : ([
        $t({ defaultMessage: '一口价金额：' }),
        $t({ defaultMessage: '{money}元' }, { money: round(one_price_money, 2).toFixed(2) }),
      ] as const);
