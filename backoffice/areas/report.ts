import type { Dayjs } from 'dayjs';
import { area, type Handler, PAGE, Refusal, takes } from '../area';
import { before } from '../clock';
import type { Fields } from '../documents';
import { periodsOf, type Sales, salesOf, sumOf } from '../seed/sales';
import type { World } from '../world';

const DELIVERY_QUERY = [
  'dateFrom',
  'dateTo',
  'dateType',
  'unitType',
  'itemNums',
  'branchNum',
  'inBranchNum',
  'outBranchNum',
] as const;

const SUMMARY_QUERY = ['branchNums', 'dateFrom', 'dateTo', 'dateType', 'dateRange', 'queryMonth'] as const;

const BLOCK_QUERY = [
  'dataBlockKey',
  'dataBlockKeys',
  'refDataBlockKeys',
  'branchNums',
  'dateFrom',
  'dateTo',
  'dateRange',
  'queryMonth',
  'categoryCode',
  'itemNum',
] as const;

/** Business figures: how each is made of what was sold. */
const BLOCKS: [key: string, name: string, of: (sales: Sales) => number][] = [
  ['saleMoney', '营业额', ({ saleMoney }) => saleMoney],
  ['saleOrderCount', '客单数', ({ saleOrderCount }) => saleOrderCount],
  [
    'saleAvgPrice',
    '客单价',
    ({ saleMoney, saleOrderCount }) => (saleOrderCount ? Math.round((saleMoney / saleOrderCount) * 100) / 100 : 0),
  ],
  ['saleProfit', '毛利', ({ saleProfit }) => saleProfit],
];
/** The report rights that grant them. */
export const blockRights = BLOCKS.map(([, name]) => name);

const rows = BLOCKS.map(([dataBlockKey, dataBlockName]) => ({
  dataBlockKey,
  dataBlockName,
  dataBlockGroup: 'sale',
  supportItems: false,
  privilegeResourceName: dataBlockName,
}));

interface ValueForm {
  branchNums: string;
  dateFrom: string;
  dateTo: string;
  dateRange?: string;
  dateType?: string;
  dataBlockKey?: string;
  dataBlockKeys?: string;
  refDataBlockKeys?: string;
}

const branchesOf = ({ branchNums }: ValueForm): number[] => String(branchNums).split(',').filter(Boolean).map(Number);
const sold = (branches: number[], days: Dayjs[], hour?: number): Sales =>
  sumOf(branches.flatMap((branchNum) => days.map((day) => salesOf(branchNum, day, hour))));

function figure(key: string | undefined): (sales: Sales) => number {
  const block = BLOCKS.find(([name]) => name === key);
  if (!block) throw new Refusal(`数据块${key}不存在`);
  return block[2];
}

const summaries = takes(BLOCK_QUERY, ({ body }) => {
  const { dataBlockKey = '', dataBlockKeys = '', refDataBlockKeys = '' } = body as ValueForm;
  const { days, earlier } = periodsOf(body);
  const branches = branchesOf(body);
  const keys = `${dataBlockKey},${dataBlockKeys},${refDataBlockKeys}`.split(',').filter(Boolean);
  return keys.map((key) => ({
    dataBlockKey: key,
    dataBlockValue: figure(key)(sold(branches, days)),
    dataBlockCompareValue: figure(key)(sold(branches, earlier)),
  }));
});

/** By the hour with both periods in a row, by the day with a row for each day of both. */
const byDate = takes(
  [
    'dataBlockKey',
    'dateType',
    'branchNums',
    'dateFrom',
    'dateTo',
    'dateRange',
    'queryMonth',
    'refDataBlockKeys',
    'dataBlockKeys',
    'categoryCode',
    'itemNum',
  ],
  ({ body }) => {
    const { days, earlier } = periodsOf(body);
    const branches = branchesOf(body);
    const of = figure(body.dataBlockKey);
    if (body.dateType === '小时')
      return Array.from({ length: 24 }, (_, hour) => ({
        date: hour,
        dataBlockValue: of(sold(branches, days, hour)),
        dataBlockCompareValue: of(sold(branches, earlier, hour)),
      }));
    const row = (field: string) => (day: Dayjs) => ({
      date: Number(day.format('YYYYMMDD')),
      [field]: of(sold(branches, [day])),
    });
    return [...earlier.map(row('dataBlockCompareValue')), ...days.map(row('dataBlockValue'))];
  },
);

const branchRow = (world: World, num: number) => {
  const { branchNum, branchName, branchRegionNum } = world.branches.find((branch) => branch.branchNum === num)!;
  return { branchNum, branchName, branchRegionNum };
};

/** What the home page and the business reports show of a period, with the compared one beside it. */
const posSummary = takes(SUMMARY_QUERY, ({ body }) => {
  const { days, earlier } = periodsOf(body);
  const totals = (period: Dayjs[], suffix: string) =>
    BLOCKS.map(([key, , of]) => [key + suffix, of(sold(branchesOf(body), period))]);
  return Object.fromEntries([...totals(days, ''), ...totals(earlier, 'Month')]);
});

const empty = { details: [], detailMonths: [] };

const deliveries =
  (posOrderType: string): Handler =>
  ({ query }, world) => {
    const item = world.goods.find(({ itemNum }) => itemNum === Number(query.itemNums));
    const basePrice = item?.itemTransferPrice ?? 0;
    return [2, 9, 16].map((days, id) => ({
      id,
      posOrderType,
      saleTime: before(world.clock(), days, '09:30:00'),
      baseAmount: 4 + id,
      basePrice,
      outMoney: (4 + id) * basePrice,
      inMoney: (4 + id) * basePrice,
      lotNumber: '',
    }));
  };

export const report = area({
  prefix: '/vireon-report/cloud/v2/report/',
  payload: 'content',
  ownBranches: true,
  calls: {
    'GET findAllDataBlocksV2': () => rows,
    'GET findDataBlocks': takes(['dataBlockName'], ({ query }) =>
      rows.filter(({ dataBlockName }) => dataBlockName.includes(query.dataBlockName ?? '')),
    ),
    'POST findDataBlockSummaries': summaries,
    'POST findItemDataBlockSummariesV2': summaries,
    'POST findDataBlockDateSummaries': byDate,
    'POST findDataBlockBranchSummaries': takes(BLOCK_QUERY, ({ body }, world) =>
      branchesOf(body).map((num) => ({
        ...branchRow(world, num),
        dataBlockValue: figure(body.dataBlockKey)(sold([num], periodsOf(body).days)),
      })),
    ),
    'POST findDataBlockBranchDateSummaries': takes(BLOCK_QUERY, ({ body }, world) => [
      ...world.regions,
      ...branchesOf(body).flatMap((num) =>
        periodsOf(body).days.map((day) => ({
          ...branchRow(world, num),
          date: Number(day.format('YYYYMMDD')),
          dataBlockValue: figure(body.dataBlockKey)(sold([num], [day])),
        })),
      ),
    ]),
    'POST getPosSummaryNew': posSummary,
    // Nothing unusual happened at the tills, and no coupons are out.
    // What was sent of a goods and received of it, newest first.
    'GET getTransferQty': takes(DELIVERY_QUERY, deliveries('调出单')),
    'GET getTransferInQty': takes(DELIVERY_QUERY, deliveries('调入单')),
    'POST api/saleAnalysisReport': takes(['start', 'end', 'branchNums', 'itemNums', 'bizday'], ({ body }) => ({
      header: ['bizday', 'totalAmount'],
      rows: periodsOf({ dateFrom: body.start, dateTo: body.end }).days.map((day, i) => [
        day.format('YYYYMMDD'),
        3 + ((i * 5) % 7),
      ]),
    })),
    'POST api/branchReceiveRateReport2': takes(
      [
        'LIMIT',
        'OFFSET',
        'branchNums',
        'itemNums',
        'requestOrderFid',
        'itemNum',
        'itemName',
        'requestQty',
        'outRequestQty',
        'inRequestQty',
        'diffRequestQty',
        'receiveRate',
        'departments',
      ],
      ({ body }, world) => ({
        header: ['itemNum', 'itemName', 'requestUseQty', 'outRequestUseQty', 'inRequestUseQty', 'receiveRate'],
        rows: world
          .documents('request')
          .read(body.requestOrderFid)
          .details.map(({ itemNum, itemName, itemUseQty }: Fields) => [
            itemNum,
            itemName,
            itemUseQty,
            itemUseQty,
            itemUseQty,
            1,
          ]),
        summary: [],
      }),
    ),
    'POST findRetailTypeDateSummary': takes(SUMMARY_QUERY, () => []),
    'POST findRetailDetail': takes(SUMMARY_QUERY, () => []),
    'POST findCouponDateSummarys': takes(SUMMARY_QUERY, () => empty),
    'POST findCouponActionSummarys': takes(SUMMARY_QUERY, () => []),
  },
});

/** Users' own arrangements of these figures. */
export const dashboards = area({
  prefix: '/vireon-center/v2/report/',
  payload: 'content',
  calls: {
    'GET findDataBlockDashboards': takes(['appUserNum'], ({ query }, world) =>
      world.dashboards.filter(
        ({ appUserNum, readers }) =>
          appUserNum === Number(query.appUserNum) || readers.includes(Number(query.appUserNum)),
      ),
    ),
    'GET findHotDataBlockDashboards': takes(['appUserNum', 'dashboardName', ...PAGE], (_, world) => world.dashboards),
    'GET findOtherDataBlockDashboards': takes(['appUserNum', 'dashboardName', ...PAGE], ({ account }, world) =>
      world.dashboards.filter(({ appUserNum }) => appUserNum !== account.userId),
    ),
    'GET findDataBlockDashboardDetails': takes(
      ['dashboardId'],
      ({ query }, world) =>
        world.dashboards.find(({ dashboardId }) => dashboardId === Number(query.dashboardId))?.details ?? [],
    ),
    'POST saveOrUpdateDashboard': takes(
      ['dashboardId', 'dashboardName', 'dashboardIcon', 'dashboardColor', 'appUserNum', 'subscribe'],
      ({ body, account }, world) => {
        const known = world.dashboards.find(({ dashboardId }) => dashboardId === body.dashboardId);
        if (known) return Object.assign(known, body);
        const dashboard = {
          ...body,
          appUserNum: body.appUserNum ?? account.userId,
          dashboardId: world.issue() + 100,
          readers: [],
          details: [],
        };
        world.dashboards.push(dashboard);
        return dashboard;
      },
    ),
    'POST batchSaveDashboardDetails': takes(['dashboardId', 'details'], ({ body }, world) => {
      for (const dashboard of world.dashboards)
        if (dashboard.dashboardId === body.dashboardId) dashboard.details = body.details;
    }),
    'POST deleteDashboard': takes(['dashboardId'], ({ body }, world) => {
      world.dashboards = world.dashboards.filter(({ dashboardId }) => dashboardId !== body.dashboardId);
    }),
    'POST subscribeDashboard': takes(['dashboardId'], ({ body, account }, world) => {
      for (const { dashboardId, readers } of world.dashboards)
        if (dashboardId === body.dashboardId && !readers.includes(account.userId)) readers.push(account.userId);
    }),
    'POST cancelSubscribeDashboard': takes(['dashboardId'], ({ body, account }, world) => {
      for (const dashboard of world.dashboards)
        if (dashboard.dashboardId === body.dashboardId)
          dashboard.readers = dashboard.readers.filter((reader) => reader !== account.userId);
    }),
    'POST findCardDateSummary': takes(SUMMARY_QUERY, ({ body }) => {
      const { days, earlier } = periodsOf(body);
      const cards = (period: Dayjs[]) => sold(branchesOf(body), period).newCardCount;
      return { ...empty, newCardCount: cards(days), newCardCountMonth: cards(earlier) };
    }),
  },
});
