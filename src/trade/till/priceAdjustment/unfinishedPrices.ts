import { navigate } from '#/services/navigation/rootNavigation';
import { THE_DRAFT } from '#/services/navigation/routes';
import { posPriceAdjustmentSlice } from '#/trade/till/priceAdjustment/priceAdjustment';

export const goToPriceGoods = (): void => navigate('retail/pos-price-adjustment/goods', THE_DRAFT);

/** New prices that weren't saved yet go on where their goods are chosen. */
export const unfinishedPrices = { slice: posPriceAdjustmentSlice, goOn: goToPriceGoods };
