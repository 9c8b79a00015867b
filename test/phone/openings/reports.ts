import type { PromotionActivity } from '#/screens/report/promotion-report/promotions';
import { filtersOf } from '#/screens/report/sales-inventory-report/salesInventory';
import { type Openings, stored } from '#test/phone/openings/opening';

const goods = {
  policyPromotionDetailNum: 1,
  itemNum: 1,
  itemName: '红富士苹果',
  policyPromotionDetailStdPrice: 10,
  policyPromotionDetailSpecialPrice: 8,
  policyPromotionDetailBillLimit: 2,
};
const activity: PromotionActivity = {
  policyNo: stored('promoteActivity', { orderState: 'AUDITED' }).orderFid,
  policyPromotionType: '单品特价',
  policyDateFrom: '2026-12-15 00:00:00',
  policyDateTo: '2026-12-29 00:00:00',
  policyPromotionDiscount: 1,
  branchs: [],
  posItemTypes: [],
  itemExceptNums: [],
  policyPromotionDetails: [goods],
};

const may = {
  start: '2026-05-01',
  end: '2026-05-31',
  type: '月',
  branches: [{ branchNum: 11, branchName: '人民路店' }],
};
const removal = {
  type: '删除',
  orderNo: '1126050120',
  branchNum: 11,
  branchName: '人民路店',
  money: 16,
  date: '2026-05-01 10:00:00',
  operator: '周敏',
  details: [{ name: '红富士苹果' }, { name: '嘎啦苹果' }],
};
const ofMay = { dtFrom: '2026-05-01 00:00:00', dtTo: '2026-05-31 23:59:59', branchNums: [11] };

export const openings: Openings = {
  'report/abc-report/detail': {
    params: {
      report: 'saleABCReport',
      start: '2026-05-08',
      end: '2026-05-08',
      type: '日',
      branches: [{ value: 11, label: '人民路店' }],
    },
  },
  'report/abnormal-report/detail': { params: { ...may, abnormalType: '删除' } },
  'report/abnormal-report/goods-detail': { params: { item: removal } },
  'report/bi-reports/funds-collection-summary-report/list': { params: { defaultQuery: ofMay } },
  'report/bi-reports/funds-income-summary-report/field-detail': {
    params: { title: '人民路店', type: '收入金额', hasKey: true, defaultQuery: ofMay },
  },
  'report/ai-recognition-report/detail': { params: { ...may, data: { key: '11-1', label: '1号收银台' } } },
  'report/arrival-rate-report/goods': { params: may },
  'report/arrival-rate-report/branches': {
    params: { ...may, title: '红富士苹果', otherParams: { itemNums: ['1001'] } },
  },
  'report/sales-inventory-report/detail': {
    params: {
      ...may,
      itemNum: 1001,
      itemName: '红富士苹果',
      isTable: true,
      fields: {},
      filters: filtersOf({ leftOut: [], departments: [{ label: '生鲜部', value: '生鲜部' }] }),
    },
  },
  'report/business-report/detail': { params: { group: 'date', sort: 'orderCount' } },
  'report/promotion-report/data': { params: { item: activity } },
  'report/promotion-report/order': { params: { activity } },
  'report/promotion-report/search': { params: { goods: [goods] } },
};
