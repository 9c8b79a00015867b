import type { Openings } from '#test/phone/openings/opening';

const today = { start: '2026-05-17', end: '2026-05-17', type: '日' };
const branches = [{ branchNum: 11, branchName: '人民路店' }];

export const openings: Openings = {
  'crm/analysis-member-deposit-consume/detail': {
    params: {
      kind: 'consume',
      item: { operate_fid: 'CC1', operate_date: '2026-05-17 09:12:05', consume_order_no: '20260517110001' },
    },
  },
  'crm/comment-analysis/detail': { params: { ...today, branches } },
};
