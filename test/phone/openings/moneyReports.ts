import type { Openings } from '#test/phone/openings/opening';

const returned = { date: '2026-05-01 10:00:00', branchNum: 11 };

export const openings: Openings = {
  'report/abnormal-report/video-player': { params: { url: 'https://replay.example/invoice/ezuikitLive' } },
  'report/abnormal-report/video-preselect': { params: { item: returned, orderMachine: '1号机' } },
  'report/branch-operation-report/branch-data': {
    params: { report: { key: 'paymentMoney', label: '微信', path: 'mobileBusinessPayment' }, date: 5 },
  },
  'report/branch-operation-report/branch-detail': { params: { branchNum: 11, branchName: '人民路店', date: 5 } },
};
