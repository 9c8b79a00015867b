import { opens, type SavedLink, savedAs } from '#/documents/resultPage';
import type { Saved } from '#/documents/savedKind';
import { navigate } from '#/services/navigation/rootNavigation';
import { $t } from '#/services/text/intl';
import { counting } from '#/trade/stock/count/countDocument';
import { savedCountOpening } from '#/trade/stock/count/openCount';
import type { CountState } from '#/trade/stock/count/stockTaking';
import { getStockTakingHead } from '#/trade/stock/count/stockTakingService';

/** The screens of the lists that open a count. */
export const COUNT_LISTS = { list: 'vio/stock-taking/list', orders: 'vio/stock-taking-orders/orders' } as const;

/** Returns the link to a saved count, which opens from its list row. */
export const savedCount = (saved: Saved<CountState, unknown>): SavedLink | undefined =>
  savedAs(
    counting,
    saved,
    opens(
      async (orderFid) => {
        const row = await getStockTakingHead({ ...saved.doc.order, orderFid });
        if (!row) throw new Error($t({ defaultMessage: '没有找到单据' }));
        return savedCountOpening(row);
      },
      (doc) => navigate('vio/stock-taking-orders/order', { doc }),
    ),
  );
