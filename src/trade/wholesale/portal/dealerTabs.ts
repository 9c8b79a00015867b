import { navigate } from '#/services/navigation/rootNavigation';

/** The tabs of the client's portal, which is one screen. */
export type DealerTab = 'dealer/goods' | 'dealer/cart' | 'dealer/orders' | 'dealer/user';

/** Returns to the portal, at one of its tabs. */
export const openDealerTab = (tab: DealerTab): void => navigate('dealer/home', { tab });
