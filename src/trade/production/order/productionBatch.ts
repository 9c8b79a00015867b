import { alike } from '#/documents/alike';
import type { DocumentCheck, SavedKind } from '#/documents/savedKind';
import { MOST_A_DAY, timesAround } from '#/services/dates/daysAround';
import { getSession } from '#/services/session/session';
import { defineSlice } from '#/services/session/slice';
import { $t } from '#/services/text/intl';
import { type ProcessingGoods, processingOrder, type Storehouses } from '#/trade/production/order/processingOrder';
import {
  getProcessingOrders,
  type ListedProcessing,
  saveandaudit,
} from '#/trade/production/order/productionProcessService';

interface ProductionBatch {
  order: { goods: ProcessingGoods[] };
}

/** The runs that are saved together. They aren't stored on the device. */
export const productionBatchSlice = defineSlice({
  key: 'productionBatch',
  initialState: { order: { goods: [] } } as ProductionBatch,
  reducers: {},
});

const names = (goods: ProcessingGoods[]): string =>
  goods.map(({ item_name }) => item_name).join($t({ defaultMessage: '、' }));

/** Returns the first fault of a batch. */
function missingInBatch(goods: readonly ProcessingGoods[], from: Partial<Storehouses>): string | undefined {
  const bare = goods.filter(({ processing_order_details }) => !processing_order_details?.length);
  if (bare.length) return $t({ defaultMessage: '以下商品未添加原料明细：{names}' }, { names: names(bare) });
  const uncounted = goods.filter(({ processing_order_qty = 0 }) => !(processing_order_qty > 0));
  if (uncounted.length) return $t({ defaultMessage: '以下商品加工量不能为0：{names}' }, { names: names(uncounted) });
  if (!goods.length) return $t({ defaultMessage: '请添加加工商品' });
  if (!from.in_storehouse_num) return $t({ defaultMessage: '请选择入仓仓库' });
  if (!from.storehouse_num) return $t({ defaultMessage: '请选择仓库' });
  return undefined;
}

/**
 * How a batch is saved. One request saves and audits it. The runs have no request id, so after a lost reply they are
 * found by their goods.
 */
export function batchKind(from: Partial<Storehouses>): SavedKind<ProductionBatch, void> {
  const isWhole: DocumentCheck<ProductionBatch> = ({ order }) => missingInBatch(order.goods, from) ?? true;
  return {
    checks: [isWhole],
    send: ({ order }) =>
      saveandaudit(order.goods.map((goods) => processingOrder(goods, from as Storehouses, getSession().user))),
    pieces: ({ order }) => order.goods.length,
    async find({ order }, at) {
      const { dateFrom, dateTo } = timesAround(at);
      const days = [dateFrom.slice(0, 10), dateTo.slice(0, 10)] as const;
      const runs = await getProcessingOrders(1, MOST_A_DAY, { keywords: '', days });
      const isWanted = (run: ListedProcessing) =>
        order.goods.some(
          ({ item_name, processing_order_qty }) =>
            run.processing_order_item_name === item_name && Number(run.processing_order_qty) === processing_order_qty,
        );
      return alike(runs, 'processing_order_fid', isWanted, 'processing_order_creator');
    },
  };
}

/** Removes materials and quantities after a change of the storehouse, which determines lots, prices and stock. */
export const withoutMaterials = (goods: readonly ProcessingGoods[]): ProcessingGoods[] =>
  goods.map(({ processing_order_details: _, processing_order_qty: __, ...rest }) => rest);
