import { navigate } from '#/services/navigation/rootNavigation';
import { THE_DRAFT } from '#/services/navigation/routes';
import { posPriceAdjustmentSlice } from '#/trade/till/priceAdjustment/priceAdjustment';

export const goToPriceGoods = (): void => navigate('retail/pos-price-adjustment/goods', THE_DRAFT);

/** Continues an unsaved adjustment at the choice of goods. */
export const unfinishedPrices = { slice: posPriceAdjustmentSlice, goOn: goToPriceGoods };
