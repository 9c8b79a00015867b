import type { Dayjs } from 'dayjs';
import type { DataBlockRow } from '#/trade/report/dashboard/grantedBlocks';
import { cents, fraction } from '../amounts';
import { area, type Handler, needs, PAGE, Refusal, takes } from '../area';
import { numbersIn } from '../documents';
import { periodsOf } from '../periods';
import { type Sales, SalesSum, salesOf } from '../sales';
import { stockMoney } from '../salesFigures';
import { billsOf } from '../seed/bills';
import { suppliedBy } from '../supply';
import { tableReport } from '../tableReport';
import type { World } from '../world';
import { memberFigures } from './members/analysis';

const share = (money: number, part: number) => cents(money * part);

/** A business figure, and how it is calculated from sales or documents. */
interface Block {
  key: number;
  name: string;
  of: (sales: Sales) => number;
  /** What the branches have in stock, whatever the period. */
  inStock?: typeof stockMoney;
  /** Documents tell it, not bills. */
  ofDocuments?: boolean;
  /** The block of which this one is a detail. */
  parent?: number;
  /** The block can be filtered by product or category. */
  ofGoods?: boolean;
}

const BLOCKS: Block[] = [
  { key: 1, name: '销售额', of: ({ saleMoney }) => saleMoney },
  { key: 2, name: '毛利', of: ({ saleProfit }) => saleProfit },
  { key: 3, name: '客单量', of: ({ saleOrderCount }) => saleOrderCount, parent: 1 },
  {
    key: 23,
    name: '客单价',
    of: ({ saleMoney, saleOrderCount }) => share(saleMoney, 1 / (saleOrderCount || 1)),
    parent: 1,
  },
  // In percent, as cards keep two decimals.
  { key: 4, name: '毛利率', of: ({ saleProfit, saleMoney }) => share(saleProfit, 100 / (saleMoney || 1)) },
  // The name of the sales in tables of dashboards.
  { key: 5, name: '营业额', of: ({ saleMoney }) => saleMoney },
  { key: 10, name: '会员储值', of: memberFigures.depositMoney },
  { key: 11, name: '新增会员', of: ({ newCardCount }) => newCardCount },
  { key: 13, name: '中心配送额', of: ({ deliveredMoney }) => deliveredMoney, ofDocuments: true },
  { key: 14, name: '调入金额', of: ({ arrivedMoney }) => arrivedMoney, ofDocuments: true },
  { key: 15, name: '采购收货额', of: ({ boughtMoney }) => boughtMoney, ofDocuments: true },
  { key: 17, name: '采购退货额', of: ({ sentBackMoney }) => sentBackMoney, ofDocuments: true },
  { key: 18, name: '调出金额', of: ({ transferredMoney }) => transferredMoney, ofDocuments: true },
  { key: 25, name: '实收金额', of: ({ receivedMoney }) => receivedMoney },
  { key: 27, name: '库存金额', of: () => 0, inStock: stockMoney },
  { key: 28, name: '盘点差异', of: ({ saleMoney }) => share(saleMoney, -0.004) },
  { key: 29, name: '要货金额', of: ({ requestedMoney }) => requestedMoney, ofDocuments: true },
  { key: 81, name: '会员销售额', of: ({ memberMoney }) => memberMoney },
  {
    key: 82,
    name: '会员客单价',
    of: ({ memberMoney, memberOrderCount }) => share(memberMoney, 1 / (memberOrderCount || 1)),
  },
  { key: 84, name: '会员客单量', of: ({ memberOrderCount }) => memberOrderCount },
  { key: 83, name: '线上销售额', of: ({ onlineMoney }) => onlineMoney },
  { key: 201, name: '销售金额', of: ({ saleMoney }) => saleMoney, ofGoods: true },
  { key: 202, name: '销售数量', of: ({ saleAmount }) => saleAmount, ofGoods: true },
];

/** The report rights for the blocks. */
export const blockRights = BLOCKS.map(({ name }) => name);

const rows = BLOCKS.map(
  ({ key, name, parent, ofGoods }): DataBlockRow => ({
    dataBlockKey: key,
    dataBlockName: name,
    dataBlockGroup: ofGoods ? 'goods' : 'sale',
    dataBlockParentKey: parent,
    supportItems: !!ofGoods,
    privilegeResourceName: name,
  }),
);

/** A product or a category with all below it. Without either, all goods are meant. */
type AskedGoods = Partial<Record<'itemNum' | 'categoryCode', string | number>>;

/** Returns the sales of these goods, in one hour of the days or in all. */
function sold(world: World, { itemNum, categoryCode }: AskedGoods, branches: number[], days: Dayjs[], hour?: number) {
  const isOfGoods = !!itemNum || !!categoryCode;
  if (!isOfGoods && hour === undefined) return salesOf(branches, days);
  const wanted = world.goods.filter((goods) =>
    itemNum ? goods.itemNum === Number(itemNum) : goods.itemCategoryCode.startsWith(String(categoryCode)),
  );
  const itemNums = new Set(wanted.map((goods) => goods.itemNum));
  const sum = new SalesSum();
  for (const bill of billsOf(branches, days)) {
    const lines = isOfGoods ? bill.lines.filter(({ item }) => itemNums.has(item.itemNum)) : bill.lines;
    if (lines.length && (hour === undefined || bill.hour === hour)) sum.addBill(bill, lines);
  }
  return sum.read();
}

/** Returns what the documents of some branches tell for some days, in one hour or in all. */
function supplied(supply: ReturnType<typeof suppliedBy>, branches: number[], days: Dayjs[], hour?: number): Sales {
  const sum = new SalesSum();
  for (const line of branches.flatMap((branchNum) => days.flatMap((day) => supply(branchNum, day))))
    if (hour === undefined || Number(line.document.orderCreateTime.slice(11, 13)) === hour) sum.addSupply(line);
  return sum.read();
}

/** Returns a function that calculates the blocks for these goods. */
function figuresOf(world: World, goods: AskedGoods) {
  let supply: ReturnType<typeof suppliedBy> | undefined;
  return (key: unknown, branches: number[], days: Dayjs[], hour?: number): number => {
    const block = BLOCKS.find((each) => each.key === Number(key));
    if (!block) throw new Refusal(`数据块${key}不存在`);
    if (block.inStock) return block.inStock(world, branches);
    if (!block.ofDocuments) return block.of(sold(world, goods, branches, days, hour));
    supply ??= suppliedBy(world);
    return cents(block.of(supplied(supply, branches, days, hour)));
  };
}

/** Writes a figure. Whole numbers have a field of their own, and 0 is left out. */
const written = (value: number, name: 'dataBlock' | 'dataBlockCompare' = 'dataBlock') =>
  value ? { [`${name}${Number.isInteger(value) ? 'Int' : ''}Value`]: value } : {};

const QUERY = [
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

const summaries = takes(QUERY, ({ body }, world) => {
  const { days, earlier } = periodsOf(body);
  const branches = numbersIn(body.branchNums);
  const figure = figuresOf(world, body);
  const keys = [body.dataBlockKey, body.dataBlockKeys, body.refDataBlockKeys].join(',').split(',').filter(Boolean);
  return keys.map((key) => ({
    dataBlockKey: Number(key),
    ...written(figure(key, branches, days)),
    ...written(figure(key, branches, earlier), 'dataBlockCompare'),
  }));
});

/** With hours, a row holds both periods; with days, each day of both has a row. */
const byDate = takes([...QUERY, 'dateType'], ({ body }, world) => {
  const { days, earlier } = periodsOf(body);
  const branches = numbersIn(body.branchNums);
  const figure = figuresOf(world, body);
  const of = (period: Dayjs[], hour?: number) => figure(body.dataBlockKey, branches, period, hour);
  if (body.dateType === '小时')
    return Array.from({ length: 24 }, (_, hour) => ({
      date: hour,
      ...written(of(days, hour)),
      ...written(of(earlier, hour), 'dataBlockCompare'),
    }));
  const row = (name: 'dataBlock' | 'dataBlockCompare') => (day: Dayjs) => ({
    date: Number(day.format('YYYYMMDD')),
    ...written(of([day]), name),
  });
  return [...earlier.map(row('dataBlockCompare')), ...days.map(row('dataBlock'))];
});

const branchAt = (world: World, num: number) => world.branches.find(({ branchNum }) => branchNum === num)!;

/** Ranks branches, each with its rank in the previous period. */
const ranked = takes([...QUERY, 'queryRank'], ({ body }, world) => {
  const { days, earlier } = periodsOf(body);
  const figure = figuresOf(world, body);
  const byValue = (period: Dayjs[]) =>
    numbersIn(body.branchNums)
      .map((num) => ({ num, value: figure(body.dataBlockKey, [num], period) }))
      .sort((one, other) => other.value - one.value);
  const before = byValue(earlier);
  return byValue(days).map(({ num, value }) => ({
    branchNum: num,
    branchName: branchAt(world, num).branchName,
    ...written(value),
    compareRank: before.findIndex((each) => each.num === num) + 1,
  }));
});

/** Finds blocks by name. Those of goods come with the matching products and categories. */
const search: Handler = takes(['var'], ({ query }, { goods, categories }) => {
  const words = query.var ?? '';
  const named = (blocks: Block[]) => blocks.map(({ key, name }) => ({ dataBlockKey: key, dataBlockName: name }));
  const products = goods.filter(({ itemName }) => itemName.includes(words)).slice(0, 10);
  const found = [
    ...products.map(({ itemNum, itemName: name }) => ({ itemNum, name })),
    ...categories
      .filter(({ categoryName }) => categoryName.includes(words))
      .map(({ categoryCode, categoryName: name }) => ({ categoryCode, name })),
  ];
  return [
    ...named(BLOCKS.filter(({ name, ofGoods }) => !ofGoods && name.includes(words))),
    ...(words ? found : []).flatMap((limit) =>
      named(BLOCKS.filter(({ ofGoods }) => ofGoods)).map((block) => ({ ...block, ...limit })),
    ),
  ];
});

/** Calls of the report service besides the reports. */
export const blockCalls = {
  'GET findAllDataBlocksV2': () => rows,
  'GET findDataBlocks': search,
  'POST findDataBlockSummaries': summaries,
  'POST findItemDataBlockSummariesV2': summaries,
  'POST findDataBlockDateSummaries': byDate,
  'POST findDataBlockBranchSummaries': ranked,
  'POST findDataBlockBranchDateSummaries': takes(QUERY, ({ body }, world) => {
    const { days, earlier } = periodsOf(body);
    const figure = figuresOf(world, body);
    return [
      ...world.regions,
      ...numbersIn(body.branchNums).flatMap((num) => {
        const { branchNum, branchName, branchRegionNum } = branchAt(world, num);
        return [...(body.queryMonth ? earlier : []), ...days].map((day) => ({
          ...{ branchNum, branchName, branchRegionNum },
          date: Number(day.format('YYYYMMDD')),
          ...written(figure(body.dataBlockKey, [num], [day])),
        }));
      }),
    ];
  }),
};

const ofUser = (world: World, userId: number) =>
  world.dashboards.filter(({ appUserNum, readers }) => appUserNum === userId || readers.includes(userId));
const recordOf = ({ details: _, readers, ...dashboard }: World['dashboards'][number]) => ({
  ...dashboard,
  subscribeCount: readers.length,
});
/** Returns a dashboard of the lists in which users look for one to subscribe to. */
const offered = (dashboard: World['dashboards'][number], userId: number) => ({
  ...recordOf(dashboard),
  subscribe: dashboard.appUserNum === userId || dashboard.readers.includes(userId),
});

/** Users' own dashboards of these figures. */
export const dashboards = area({
  prefix: '/vireon-center/v2/report/',
  payload: 'content',
  calls: {
    'GET findDataBlockDashboards': takes(['appUserNum'], ({ query }, world) =>
      ofUser(world, Number(query.appUserNum)).map(recordOf),
    ),
    'GET findHotDataBlockDashboards': takes(['appUserNum', ...PAGE], ({ account }, world) =>
      [...world.dashboards]
        .sort((one, other) => other.readers.length - one.readers.length)
        .map((each) => offered(each, account.userId)),
    ),
    'GET findOtherDataBlockDashboards': takes(['appUserNum', 'dashboardName', ...PAGE], ({ query, account }, world) =>
      world.dashboards
        .filter(
          ({ appUserNum, dashboardName }) =>
            appUserNum !== account.userId && dashboardName.includes(query.dashboardName ?? ''),
        )
        .map((each) => offered(each, account.userId)),
    ),
    'GET findDataBlockDashboardDetails': needs(
      '仪表盘-查询',
      takes(
        ['dashboardId'],
        ({ query }, world) =>
          world.dashboards.find(({ dashboardId }) => dashboardId === Number(query.dashboardId))?.details ?? [],
      ),
      'reports',
    ),
    'POST saveOrUpdateDashboard': needs(
      '仪表盘-编辑',
      takes(
        [
          'dashboardId',
          'dashboardName',
          'dashboardIcon',
          'dashboardColor',
          'systemBookCode',
          'appUserNum',
          'dashboardCreator',
          'dashboardCreateTime',
          'subscribe',
          'subscribeCount',
          'systemRoles',
        ],
        ({ body: { subscribe: _, ...body }, account }, world) => {
          const known = world.dashboards.find(({ dashboardId }) => dashboardId === body.dashboardId);
          if (known) return recordOf(Object.assign(known, body));
          const dashboard = {
            ...body,
            appUserNum: body.appUserNum ?? account.userId,
            dashboardCreator: account.name,
            dashboardCreateTime: world.time(),
            dashboardId: world.issue() + 100,
            readers: [],
            details: [],
          };
          world.dashboards.push(dashboard);
          return recordOf(dashboard);
        },
      ),
      'reports',
    ),
    'POST batchSaveDashboardDetails': needs(
      '仪表盘-编辑',
      takes(['dashboardId', 'details'], ({ body }, world) => {
        for (const dashboard of world.dashboards)
          if (dashboard.dashboardId === body.dashboardId) dashboard.details = body.details;
      }),
      'reports',
    ),
    'POST deleteDashboard': needs(
      '仪表盘-编辑',
      takes(['dashboardId'], ({ body }, world) => {
        world.dashboards = world.dashboards.filter(({ dashboardId }) => dashboardId !== body.dashboardId);
      }),
      'reports',
    ),
    'POST subscribeDashboard': takes(['dashboardId'], ({ body, account }, world) => {
      for (const { dashboardId, readers } of world.dashboards)
        if (dashboardId === body.dashboardId && !readers.includes(account.userId)) readers.push(account.userId);
    }),
    'POST cancelSubscribeDashboard': takes(['dashboardId'], ({ body, account }, world) => {
      for (const dashboard of world.dashboards)
        if (dashboard.dashboardId === body.dashboardId)
          dashboard.readers = dashboard.readers.filter((reader) => reader !== account.userId);
    }),
    'POST findCardDateSummary': takes(
      ['branchNums', 'dateFrom', 'dateTo', 'dateType', 'dateRange', 'queryMonth'],
      ({ body }) => {
        const { days, earlier } = periodsOf(body);
        const cards = (period: Dayjs[]) => salesOf(numbersIn(body.branchNums), period).newCardCount;
        return { details: [], detailMonths: [], newCardCount: cards(days), newCardCountMonth: cards(earlier) };
      },
    ),
  },
});

/** The same figures in table form. */
const comprehensive = tableReport({
  figures: {
    totalMoney: ({ saleMoney }) => saleMoney,
    orderCount: ({ saleOrderCount }) => saleOrderCount,
    orderPrice: ({ saleMoney, saleOrderCount }) => share(saleMoney, 1 / (saleOrderCount || 1)),
    profit: ({ saleProfit }) => saleProfit,
    profitRatio: ({ saleProfit, saleMoney }) => fraction(saleProfit, saleMoney),
    memberTotalMoney: ({ memberMoney }) => memberMoney,
    memberOrderCount: ({ memberOrderCount }) => memberOrderCount,
    memberOrderPrice: ({ memberMoney, memberOrderCount }) => share(memberMoney, 1 / (memberOrderCount || 1)),
  },
  filters: ['itemFlagNum'],
});
export const comprehensiveReports = area({
  prefix: '/vireon-report/cloud/v2/report/api/comprehensive',
  payload: 'content',
  ownBranches: true,
  calls: { 'POST DateReport': comprehensive, 'POST BranchReport': comprehensive, 'POST ItemReport': comprehensive },
});
