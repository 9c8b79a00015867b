import { navigate } from '#/services/navigation/rootNavigation';

/** The tabs of the client's portal. */
export type DealerTab = 'dealer/goods' | 'dealer/cart' | 'dealer/orders' | 'dealer/user';

/** Opens a tab of the portal. */
export const openDealerTab = (tab: DealerTab): void => navigate('dealer/home', { tab });
