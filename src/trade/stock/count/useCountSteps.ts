import { useRequest } from '#/components/hooks/useRequest';
import { confirm } from '#/components/overlay/ask';
import type { DocumentStore } from '#/documents/documentStore';
import { removal, useMenuSteps } from '#/documents/useMenuSteps';
import { may } from '#/services/rights/may';
import { dispatch } from '#/services/session/session';
import { $t } from '#/services/text/intl';
import { readLastPrices, withLastPrice } from '#/trade/stock/count/openCount';
import { type CountState, type StockTakingOrder, stockTakingSlice } from '#/trade/stock/count/stockTaking';
import { deleteStockTakingOrder } from '#/trade/stock/count/stockTakingService';

/** The actions for a whole saved order. Each one asks first. */
export function useCountSteps(document: DocumentStore<CountState>, onRemoved: () => void) {
  const { run: readPrices } = useRequest(
    () => {
      const { order } = document.get();
      return readLastPrices(order, order.details);
    },
    {
      onSuccess(prices) {
        const state = document.get();
        const details = state.order.details.map((line) => withLastPrice(line, prices));
        document.set({ ...state, order: { ...state.order, details } });
      },
    },
  );
  const entryOf = useMenuSteps(document);
  const removing = removal(
    $t({ defaultMessage: '请确认是否删除当前盘点单?' }),
    {
      isOffered: ({ orderFid, orderState }: StockTakingOrder) => !!orderFid && orderState === 1 && may('盘点单删除'),
      act: ({ orderFid, storehouseNum }) => deleteStockTakingOrder({ orderFid, storehouseNum }),
      after({ orderFid }) {
        dispatch(stockTakingSlice.actions.finishOrder(orderFid));
        onRemoved();
      },
    },
    $t({ defaultMessage: '删除盘点单' }),
  );
  return {
    async readPrices() {
      const text = $t({
        defaultMessage: '读取后的单价不直接影响库存成本，盘盈部分按界面读取单价入库，盘亏按原成本价出库，是否继续？',
      });
      if (await confirm(text)) void readPrices();
    },
    removal: (order: StockTakingOrder) => entryOf(removing, order),
  };
}
