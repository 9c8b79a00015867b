import type { RootState } from '#/app/rootReducer';
import { lineUseMoney } from '#/services/documents/lineMoney';
import type { OrderLine } from '#/services/goods/records';
import { product } from '#/services/numbers/round';
import { type Cart, cartSlice } from '#/trade/requisition/cart';
import { testLines } from '#test/lines/lineCases';

/** Requisitions have other field names for quantity and remark, and don't store the money, so it is calculated here. */
function heldLine({ cart }: RootState): OrderLine | undefined {
  const [line] = cart.details;
  if (!line) return undefined;
  const { count: itemUseQty, notes: itemMemo, itemPrice = 0, itemUsePrice = 0, ...rest } = line;
  const itemMoney = lineUseMoney({ ...line, itemUseQty });
  return {
    ...rest,
    itemPrice,
    itemUsePrice,
    itemUseQty,
    itemMemo,
    itemMoney,
    itemQty: product(itemUseQty, line.itemUseRate),
  };
}

testLines({
  requisition: {
    slice: 'cart',
    own: ({ itemUseQty: count, itemQty: _, itemMoney: __, ...line }) => ({ ...line, count, notes: '' }),
    hold: (line): Cart => ({
      ...cartSlice.initialState,
      branchNum: 11,
      outBranchNum: 2,
      details: [line as unknown as Cart['details'][number]],
    }),
    held: heldLine,
    user: { branchNum: 11, branchRdc: false, centerBranchNum: 2, privileges: ['要货单制单', '配送价查看'] },
    // Milk belongs to a breakfast, whose parts are ordered together.
    setting: { itemRequestByFatherItem: false },
    editor: 'vio/replenishment/detail',
    quantity: '要货数量',
    asksForNumber: true,
    hasUnits: true,
    list: 'vio/replenishment/cart',
    scan: 'vio/replenishment/scan-result',
    otherwise: {
      'two cartons are typed': 'left out',
      'an amount in base units is written in another unit': 'left out',
      'one case more than five cartons, and one less': 'left out',
      'a remark alone is typed': { itemUseQty: 0.417, itemUsePrice: 72, itemMemo: '易碎' },
      'a remark alone is typed in the list': { itemUseQty: 0.417, itemUsePrice: 72, itemMemo: '易碎' },
      // A scan raises the quantity to the next multiple.
      'two scans': { itemUseQty: 2, itemQty: 48, itemMoney: 144 },
    },
  },
});
