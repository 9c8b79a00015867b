import { createBackOffice } from '#backoffice/backOffice';
import type { Openings } from '#test/phone/openings/opening';

const supplier = {
  supplier_code: 'S105',
  supplier_name: '晨光乳业',
  settlement_unit_id: 80_105,
  user_center_partner_id: 60_105,
};
const { world } = createBackOffice();
const newest = (kind: string): string => world.documents(kind).find({ limit: 1 })[0]!.orderFid;

const queries = {
  begin_date: '2026-12-01',
  end_date: '2026-12-24',
  date: '2026-12-23',
  quick_order_type: 'ORDER_TYPE_RECEIVE',
  dst_partner_id: 60_105,
};
const payable = {
  id: '',
  state: 'CREATED',
  business_type: '商品',
  date: '2026-12-24',
  deadline: '2027-01-24',
  total_amount: 45,
  payable_order_details: [{ item_name: '货款', amount: 45, item_price: 4.5, quantity: 10 }],
};
const bill = {
  orderType: '调出单',
  orderNo: newest('transferOut'),
  dueMoney: 10,
  actualDueMoney: 0,
  discountMoney: 0,
  accMoney: 10,
  centerBranchName: '城南配送中心',
  branchName: '大学城店',
  stateName: '审核',
};

export const openings: Openings = {
  'fund/supplier-fund-accounts/list': { params: { supplier } },
  'fund/supplier-fund-accounts/payable-other-orders-params': { params: { supplier } },
  'fund/supplier-fund-accounts/payable-other-orders': { params: { supplier, queries } },
  'fund/supplier-fund-accounts/payable-order-detail': {
    params: {
      supplier,
      payableOrder: payable,
      otherToPayableParams: { ids: [], order_type: '收货单', state: 'CREATED', query_dtos: [] },
    },
  },
  'fund/supplier-fund-accounts/payment-order-detail': { params: { supplier, id: newest('supplierPayment') } },
  'vio/bills/detail': { params: { bill } },
  'vio/pre-settlement/request-orders': { params: { branchNum: 21, centerBranchNum: 2, onChange: () => {} } },
  'vio/pre-client-settlements/wholesale-orders': {
    params: { clientFids: ['C001'], branchNum: 2, onChange: () => {} },
  },
};
