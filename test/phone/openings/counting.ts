import { noOrder } from '#/trade/stock/count/checkOrder';
import type { CountingTask } from '#/trade/stock/count/countingTaskService';
import { emptyCount, type StockTakingLine } from '#/trade/stock/count/stockTaking';
import { type Openings, stored } from '#test/phone/openings/opening';

const apples: StockTakingLine = {
  itemNum: 1001,
  itemCode: '10010',
  itemName: '红富士苹果',
  itemUnit: '公斤',
  itemUseUnit: '箱',
  itemUseRate: 10,
  itemQty: 20,
  itemUseQty: 2,
  itemLotNumber: 'L1',
};
const counted = { order: { ...emptyCount, branchNum: 11, storehouseNum: 111, details: [apples] }, photos: [] };
const mission = {
  checkOrderMissionFid: 'PR1',
  branchNum: 11,
  checkOrderStatus: '预盘中',
  state: { stateCode: 1 },
} as CountingTask;
const shelf = {
  checkOrder: {
    order: {
      ...noOrder,
      branchNum: 11,
      preCheckOrderDetails: [
        {
          checkOrderDetailNum: 1,
          itemNum: 1001,
          itemName: '红富士苹果',
          itemUnit: '公斤',
          itemInventoryUnit: '箱',
          itemInventoryRate: 10,
          firstUseQty: 2,
          repeatUseQty: 0,
          itemMemo: '',
        },
      ],
    },
  },
};

export const openings: Openings = {
  'vio/stock-taking/missions': { params: { branchNum: 11, onChange: () => {} } },
  'vio/stock-taking/detail': { params: { item: apples }, state: { stockTaking: counted } },
  'vio/stock-taking/order': { state: { stockTaking: counted } },
  'vio/stock-taking-orders/order': { state: { savedCount: counted } },
  'vio/stock-taking-orders/detail': {
    params: { item: apples, editable: true, switchValue: false, onSwitchChange: () => {} },
    state: { savedCount: counted },
  },
  'vio/check-mission/result': { params: { type: 'success', title: '操作成功' } },
  'vio/check-mission/check-orders': { params: { orderFid: stored('countingTask').orderFid } },
  'vio/check-mission/check-order': { state: shelf },
  'vio/check-mission/preselect': { params: { mission }, state: shelf },
  'vio/check-mission/reselect': { params: { mission } },
  'vio/check-mission/edit': { params: { itemNum: 1001, checkOrderDetailNum: 1 }, state: shelf },
};
