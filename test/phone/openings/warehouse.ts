import type { StoredBasketReturn } from '#/trade/warehouse/basketReturn/basketReturnOrder';
import type { OutWarehouseBookOrder } from '#/trade/warehouse/deliveryAppointment/deliveryAppointmentService';
import type { ReceiveTask } from '#/trade/warehouse/directReceipt/receiveTaskService';
import type { Openings } from '#test/phone/openings/opening';

const task: ReceiveTask = {
  receiveTaskStateCode: 1,
  receiveTaskStateName: '制单|未收货',
  receiveTaskModel: '直配商品',
  receiveTaskItemCode: '1001',
  receiveTaskItemName: '红富士苹果70#',
  receiveTaskItemUseUnit: '箱',
  receiveTaskItemPlanUseQty: 10,
  receiveTaskItemRealUseQty: 4,
  supplierName: '海丰水产',
  wmsReceiveTaskDetailList: [
    {
      receiveTaskFid: 'SR0001',
      receiveTaskDetailNum: 1,
      receiveTaskDetailSupplierNum: 101,
      receiveTaskDetailSupplierName: '海丰水产',
      purchaseTaskFid: 'CRSR0001',
      purchaseTaskDetailNum: 1,
      purchaseUseQty: 10,
      purchaseBaseQty: 100,
      receiveTaskDetailUseQty: 4,
      receiveTaskDetailBaseQty: 40,
      receiveTaskDetailUseRate: 10,
    },
  ],
};

const order: OutWarehouseBookOrder = {
  outWarehouseBookOrderFid: 'CK110001',
  outOrderFid: 'PS110001',
  clientNum: 7011,
  clientName: '人民路店',
  clientType: '门店',
  useQty: 20,
};

/** This return is part of the seeded data. */
const agreed: StoredBasketReturn = {
  basketReturnOrderFid: 'HK110001',
  systemBookCode: '10001',
  dcBranchNum: 2,
  stateCode: 7,
  stateName: '制单|审核|同意',
  createTime: '',
  updateTime: '',
  creator: '',
  updator: '',
  auditor: '',
  bizday: '',
  basketReturnOrderDetails: [],
};

export const openings: Openings = {
  'wms/return-basket/orders': { user: { branchNum: 11, branchName: '人民路店', centerBranchNum: 2 } },
  'wms/return-basket/detail': { params: { item: agreed, wmsCLient: { branchNum: 2 } } },
  'wms/return-basket/add-search': { params: { branchNum: 2, clientNum: 7011, exceptContainerNums: [] } },
  'wms/return-basket/result': { params: { type: 'success', title: '操作成功' } },
  'wms/direct-receipt/supplier-detail': { params: { gooditem: task } },
  'wms/direct-receipt/edit': { params: { order: task } },
  'wms/direct-receipt/detail': { params: { receiveTaskFid: 'SR0001', showOneWeight: true } },
  'wms/delivery-reservation/add': { params: { orders: [order] } },
  'wms/delivery-reservation/appointment-wave': {
    params: { dateFrom: '2026-01-01 00:00:00', dateTo: '2026-01-01 23:59:59' },
  },
};
