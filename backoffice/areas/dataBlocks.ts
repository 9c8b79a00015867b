import type { Dayjs } from 'dayjs';
import type { DataBlockRow } from '#/trade/report/dashboard/grantedBlocks';
import { cents } from '../amounts';
import { type Handler, Refusal, takes } from '../area';
import { numbersIn } from '../documents';
import { stockMoney } from '../goodsFigures';
import { periodsOf } from '../periods';
import { type Sales, SalesSum, salesOf } from '../sales';
import { memberOrderPrice, orderPrice, profitRate } from '../salesFigures';
import { billsOf } from '../seed/bills';
import { suppliedBy } from '../supply';
import type { World } from '../world';
import { memberFigures } from './members/money';

/** A business figure, and how it is calculated from sales or documents. */
interface Block {
  key: number;
  name: string;
  /** "stock" is what the branches have, whatever the period. */
  of: ((sales: Sales) => number) | 'stock';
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
  { key: 23, name: '客单价', of: orderPrice, parent: 1 },
  // In percent, as cards keep two decimals.
  { key: 4, name: '毛利率', of: profitRate },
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
  { key: 27, name: '库存金额', of: 'stock' },
  { key: 28, name: '盘点差异', of: ({ foundMoney, missedMoney }) => foundMoney + missedMoney, ofDocuments: true },
  { key: 29, name: '要货金额', of: ({ requestedMoney }) => requestedMoney, ofDocuments: true },
  { key: 81, name: '会员销售额', of: ({ memberMoney }) => memberMoney },
  { key: 82, name: '会员客单价', of: memberOrderPrice },
  { key: 84, name: '会员客单量', of: ({ memberOrderCount }) => memberOrderCount },
  { key: 83, name: '线上销售额', of: ({ onlineMoney }) => onlineMoney },
  { key: 201, name: '销售金额', of: ({ saleMoney }) => saleMoney, ofGoods: true },
  { key: 202, name: '销售数量', of: ({ saleAmount }) => saleAmount, ofGoods: true },
];

/** The report rights for the blocks. */
export const blockRights = BLOCKS.map(({ name }) => name);
/** Those of blocks that tell what goods have cost. */
export const costBlocks = BLOCKS.filter(
  ({ name, of, ofDocuments }) => name.includes('毛利') || ofDocuments || of === 'stock',
).map(({ name }) => name);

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
    if (block.of === 'stock') return stockMoney(world, branches);
    if (!block.ofDocuments) return block.of(sold(world, goods, branches, days, hour));
    supply ??= suppliedBy(world);
    return cents(block.of(supplied(supply, branches, days, hour)));
  };
}

/** Writes a figure. Whole numbers have a field of their own, and 0 is left out. */
const written = (value: number, name: 'dataBlock' | 'dataBlockCompare' = 'dataBlock') =>
  value ? { [`${name}${Number.isInteger(value) ? 'Int' : ''}Value`]: value } : {};

const QUERY = [
  ...['dataBlockKey', 'dataBlockKeys', 'refDataBlockKeys', 'branchNums'],
  ...['dateFrom', 'dateTo', 'dateRange', 'queryMonth', 'categoryCode', 'itemNum'],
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
const search: Handler = takes(['var'], ({ query }, { offered, categories }) => {
  const words = query.var ?? '';
  const named = (blocks: Block[]) => blocks.map(({ key, name }) => ({ dataBlockKey: key, dataBlockName: name }));
  const products = offered()
    .filter(({ itemName }) => itemName.includes(words))
    .slice(0, 10);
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
