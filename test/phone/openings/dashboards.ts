import type { ReportQuery } from '#/trade/report/reportService';
import type { Openings } from '#test/phone/openings/opening';

const today: ReportQuery = {
  start: '2026-05-08',
  end: '2026-05-08',
  type: '日',
  branches: [{ branchNum: 11, branchName: '人民路店' }] as ReportQuery['branches'],
};
const cards = { value: [], onChange: () => {} };

export const openings: Openings = {
  'report/dashboard/block-list': { params: cards },
  'report/dashboard/branches-data-block': { params: { ...today, id: 1 } },
  'report/dashboard/detail': { params: { ...today, id: 1 } },
  'report/dashboard/edit': { params: { onSave: () => {} } },
  'report/dashboard/preview': { params: cards },
  'report/dashboard/search': { params: { onChange: () => {} } },
  'report/dashboard/select-blocks': { params: cards },
  'report/dashboard/single-dashboard': { params: { dashboard: { dashboardId: 1, dashboardName: '经营日报' } } },
  'report/dashboard/table-report': { params: { ...today, data: [] } },
};
