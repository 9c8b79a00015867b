import type { PromotionActivity } from '#/screens/report/promotion-report/promotions';
import type { Openings } from '#test/phone/openings/opening';

const goods = {
  policyPromotionDetailNum: 1,
  itemNum: 1,
  itemName: '红富士苹果',
  policyPromotionDetailStdPrice: 10,
  policyPromotionDetailSpecialPrice: 8,
  policyPromotionDetailBillLimit: 2,
};
const activity: PromotionActivity = {
  policyNo: 'PP2605010001',
  policyPromotionType: '单品特价',
  policyDateFrom: '2026-05-01 00:00:00',
  policyDateTo: '2026-05-08 00:00:00',
  policyPromotionDiscount: 1,
  branchs: [],
  posItemTypes: [],
  itemExceptNums: [],
  policyPromotionDetails: [goods],
};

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
  'report/business-report/detail': { params: { group: 'date', sort: 'orderCount' } },
  'report/promotion-report/data': { params: { item: activity } },
  'report/promotion-report/order': { params: { activity } },
  'report/promotion-report/search': { params: { goods: [goods] } },
};
