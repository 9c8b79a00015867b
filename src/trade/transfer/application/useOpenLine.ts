import { useRequest } from '#/components/hooks/useRequest';
import { navigate } from '#/services/navigation/rootNavigation';
import type { Application } from '#/trade/transfer/application/applicationDocument';
import { searchGoodsByOrder } from '#/trade/transfer/application/innerOrderService';
import type { InnerOrderLine } from '#/trade/transfer/application/internalApply';

/** The stock that the page of a line reads with its goods: that of the shop or of the centre. */
const STOCK = {
  'vio/internal-apply/detail': { queryInventory: true },
  'vio/center-internal-apply/detail': { queryCenterInventory: true },
};

/** Opens a line of an application with the current record of its goods. */
export function useOpenLine(application: Application, page: keyof typeof STOCK): (line: InnerOrderLine) => void {
  const { run } = useRequest(
    async (orderItem: InnerOrderLine) => {
      const [item] = await searchGoodsByOrder(application.get().order, [orderItem], STOCK[page]);
      return { item, orderItem };
    },
    { onSuccess: ({ item, orderItem }) => item && navigate(page, { item, orderItem, doc: application.key }) },
  );
  return (line) => void run(line);
}
