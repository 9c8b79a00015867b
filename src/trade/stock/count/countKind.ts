import { inOrder, member } from '#/documents/attempt';
import type { Booked } from '#/documents/auditQuestion';
import type { SavedKind } from '#/documents/savedKind';
import { goodsNamed } from '#/documents/unusual';
import { asksFirst } from '#/documents/useDocumentSubmit';
import { updateImages } from '#/services/documents/images';
import { quantityIn, unbroken } from '#/services/documents/quantityText';
import { may } from '#/services/rights/may';
import { dispatch, getSession } from '#/services/session/session';
import { $t } from '#/services/text/intl';
import { COUNT_PICTURES, DIFFERENCES, savedCountSlice } from '#/trade/stock/count/countDocument';
import { asShown, countDifference } from '#/trade/stock/count/countedQuantity';
import { outlastsOrder, showsOthersCounts } from '#/trade/stock/count/openCount';
import { type CountState, stockTakingSlice } from '#/trade/stock/count/stockTaking';
import {
  getOrderDetails,
  getStockTakingHead,
  saveStockCount,
  saveStockTakingOrder,
} from '#/trade/stock/count/stockTakingService';

type CountKind = SavedKind<CountState, string | undefined>;

/**
 * Returns the lines to confirm. An audit replaces the stock by the counts, so the warnings name goods counted as 0 and
 * differences from the stock.
 */
function countedGoods({ order: { details } }: CountState): Booked {
  const lines = details.map(asShown);
  const gone = lines.filter(({ itemUseQty }) => itemUseQty === 0);
  const different = (may(DIFFERENCES) ? details : []).filter(countDifference).map((line) => ({
    itemName: line.itemName + unbroken(`(${quantityIn(countDifference(line), line.itemUseUnit)})`),
  }));
  return {
    lines,
    warnings: [
      gone.length > 0 && $t({ defaultMessage: '盘点数量为0：{goods}' }, { goods: goodsNamed(gone) }),
      different.length > 0 && $t({ defaultMessage: '盈亏数量：{quantity}' }, { quantity: goodsNamed(different) }),
    ],
  };
}

const usualCountKind: Omit<CountKind, 'send'> = {
  number: inOrder('orderFid'),
  requestId: inOrder('orderUuid'),
  apart: member('photos'),
  checks: [
    ({ order }) => order.details.length > 0 || $t({ defaultMessage: '请先添加商品' }),
    asksFirst(() => $t({ defaultMessage: '盘点单' }), countedGoods),
  ],
  numberIn: (orderFid) => orderFid,
  async read({ order, ...state }) {
    const [head, details] = await Promise.all([
      getStockTakingHead(order),
      getOrderDetails(order.orderFid, order.storehouseNum),
    ]);
    return { ...state, order: { ...order, orderMemo: head?.orderMemo ?? '', details } };
  },
  async isAudited({ order }) {
    const head = await getStockTakingHead(order);
    if (!head) throw new Error($t({ defaultMessage: '单据不存在' }));
    return head.orderState !== 1;
  },
  follow: (orderFid, { photos }) =>
    updateImages(COUNT_PICTURES, orderFid, photos, { branchNum: getSession().user.branchNum }),
  cleared: () => savedCountSlice.initialState,
};

/** How the order being counted is saved: in pages, as it may have thousands of lines. */
export const countKind: CountKind = {
  ...usualCountKind,
  checks: [...usualCountKind.checks, outlastsOrder, showsOthersCounts],
  // `showsOthersCounts` reads a saved order again and merges it, so no second reading is needed.
  read: async (state) => (state.order.savedMemo === undefined ? usualCountKind.read!(state) : undefined),
  send: ({ order }, { audit }, progress) => saveStockCount(order, audit, progress),
};

/** How a saved order is saved again. If the device still has a draft of the order, the draft is removed afterwards. */
export const savedCountKind: CountKind = {
  ...usualCountKind,
  send: ({ order }, { audit }, progress) => saveStockTakingOrder(order, audit, progress),
  async follow(orderFid, state) {
    dispatch(stockTakingSlice.actions.finishOrder(orderFid));
    return usualCountKind.follow!(orderFid, state);
  },
};
