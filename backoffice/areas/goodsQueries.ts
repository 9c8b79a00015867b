import dayjs from 'dayjs';
import { area, PAGE, page, Refusal, takes } from '../area';
import { haltSaleAt } from '../branchPrices';
import type { Fields } from '../documents';
import { keptList } from '../keptList';
import type { SeedGoods } from '../seed/goods';
import { leavingWeekly } from '../seed/stock';
import type { World } from '../world';

/** Queries of shops about a product, the goods templates that they follow, and the order of their goods lists. */

const PLACE = ['itemNum', 'branchNum', 'storehouseNum'] as const;

const goodsOf = (world: World, itemNum: unknown): SeedGoods => {
  const found = world.goods.find((item) => item.itemNum === Number(itemNum));
  if (!found) throw new Refusal('商品不存在');
  return found;
};

const exact = (value: number): number => Math.round(value * 1000) / 1000;

/** Returns the special price that a branch has for a product today: the last one that was made. */
function specialPriceOf(itemNum: number, branchNum: number, world: World) {
  const today = dayjs(world.clock()).format('YYYY-MM-DD');
  const promotions = world.documents('promoteActivity');
  const isRunning = ({ type, policyPromotionDateFrom, policyPromotionDateTo, policyPromotionAppliedBranch }: Fields) =>
    type === 'SINGLE_PRICE' &&
    policyPromotionDateFrom <= today &&
    policyPromotionDateTo >= today &&
    (!policyPromotionAppliedBranch.length ||
      policyPromotionAppliedBranch.some((each: Fields) => each.branchNum === branchNum));
  return promotions
    .find({ limit: 1000, orderState: 'AUDITED' }, isRunning)
    .flatMap(({ orderFid, policyPromotionDateFrom, policyPromotionDateTo, policyPromotionAppliedBranch }) =>
      promotions
        .read(orderFid)
        .details.filter((line: Fields) => line.posVariant.itemNum === itemNum && !line.policyPromotionDetailCancel)
        .map((line: Fields) => ({
          policyFid: orderFid,
          policyType: '促销特价',
          exceptBranch: false,
          branchs: policyPromotionAppliedBranch,
          dateFrom: `${policyPromotionDateFrom} 00:00:00`,
          dateTo: `${policyPromotionDateTo} 23:59:59`,
          billLimmit: line.policyPromotionDetailBillLimit,
          itemPolicyPrice: line.policyPromotionDetailSpecialPrice,
        })),
    )
    .slice(0, 1);
}

interface Template {
  itemFlagNum: number;
  itemFlagName: string;
  itemFlagType: string;
  branchNum: number;
  itemNums: number[];
}

export const templatesOf = (world: World): Template[] =>
  keptList(world, 'focus templates', () => [
    { itemFlagNum: 1, itemFlagName: '畅销水果', itemFlagType: '关注模板', branchNum: 11, itemNums: [1001, 1002, 1005] },
    { itemFlagNum: 2, itemFlagName: '临期商品', itemFlagType: '关注模板', branchNum: 11, itemNums: [1077, 1091] },
  ]);

const sequenceOf = (world: World, branchNum: unknown): Map<number, number> => {
  const key = `sequence ${branchNum}`;
  const kept = (world.kept.get(key) as Map<number, number> | undefined) ?? new Map<number, number>();
  world.kept.set(key, kept);
  return kept;
};

export const goodsQueries = area({
  prefix: '/vireon-center/v2/basic/',
  payload: 'content',
  calls: {
    'POST findItemInventory': takes(PLACE, ({ body }, world) => {
      const { itemCostPrice = 0, itemInventoryRate = 1 } = goodsOf(world, body.itemNum);
      return world.storehouses
        .filter(({ branchNum }) => branchNum === Number(body.branchNum))
        .map(({ branchNum, storehouseNum, storehouseName }) => {
          const itemInventoryQty = world.stock.get(`${storehouseNum}/${body.itemNum}`) ?? 0;
          return {
            itemNum: body.itemNum,
            branchNum,
            branchName: world.branches.find((branch) => branch.branchNum === branchNum)?.branchName,
            storehouseNum,
            storehouseName,
            inventoryUseAmount: exact(itemInventoryQty / itemInventoryRate),
            itemInventoryQty,
            itemInventoryMoney: exact(itemInventoryQty * itemCostPrice),
          };
        });
    }),
    /** In the unit of the stock, as the app tells from both how long it lasts. */
    'POST findItemOutAmount': takes([...PLACE, 'queryLastMonth'], ({ body }, world) => {
      const { itemInventoryRate = 1 } = goodsOf(world, body.itemNum);
      const storehouse = world.storehouses.find(({ storehouseNum }) => storehouseNum === Number(body.storehouseNum));
      const perDay = leavingWeekly(storehouse, Number(body.itemNum)) / 7 / itemInventoryRate;
      const outIn = (ago: number) => {
        const month = dayjs(world.clock()).subtract(ago, 'month');
        return [month.month() + 1, exact(perDay * (ago ? month.daysInMonth() : month.date()))] as const;
      };
      return body.queryLastMonth
        ? { lastOutQty: outIn(1)[1], aveOutQty: exact(perDay) }
        : { monthQty: Object.fromEntries([0, 1, 2, 3, 4, 5].map(outIn)) };
    }),
    'GET policyItemBranch': takes(PLACE, ({ query }, world) =>
      specialPriceOf(Number(query.itemNum), Number(query.branchNum), world),
    ),
    'GET getAvgInPrice': takes(PLACE, ({ query }, world) => goodsOf(world, query.itemNum).itemCostPrice),
    'GET posItemHaltSale/branchNum/:branch/itemNum/:item': takes(
      ['userCode', 'storeMatrixSaleCeaseFlag'],
      ({ params, query }, world) =>
        haltSaleAt(world, params.branch, Number(params.item), query.storeMatrixSaleCeaseFlag === 'true'),
    ),

    'GET posItemFlag/all': takes(['type=关注模板', 'var', ...PAGE], ({ query }, world) =>
      page(
        templatesOf(world)
          .filter(({ itemFlagName }) => itemFlagName.includes(query.var ?? ''))
          .map(({ itemNums: _, ...row }) => row),
        query,
      ),
    ),
    'GET posItemFlag/:num': ({ params }, world) => {
      const found = templatesOf(world).find(({ itemFlagNum }) => itemFlagNum === Number(params.num));
      if (!found) throw new Refusal('模板不存在');
      const { itemNums, ...template } = found;
      return { ...template, itemFlagDetails: itemNums.map((itemNum) => ({ itemNum })) };
    },
    'POST posItemFlag/save': takes(
      ['itemFlagNum', 'itemFlagName', 'itemFlagType', 'branchNum', 'itemNums'],
      ({ body }, world) => {
        const templates = templatesOf(world);
        const known = templates.find(({ itemFlagNum }) => itemFlagNum === body.itemFlagNum);
        if (known) Object.assign(known, body);
        else templates.push({ ...body, itemFlagNum: Math.max(0, ...templates.map((each) => each.itemFlagNum)) + 1 });
      },
    ),
    'POST posItemFlag/saveItem': takes(['itemNum', 'itemFlagNums'], ({ body }, world) => {
      for (const template of templatesOf(world)) {
        const others = template.itemNums.filter((itemNum) => itemNum !== body.itemNum);
        template.itemNums = body.itemFlagNums.includes(template.itemFlagNum) ? [...others, body.itemNum] : others;
      }
    }),
    'POST posItemFlag/delete': takes(['itemFlagNum'], ({ body }, world) => {
      const templates = templatesOf(world);
      const at = templates.findIndex(({ itemFlagNum }) => itemFlagNum === body.itemFlagNum);
      if (at >= 0) templates.splice(at, 1);
    }),

    'GET item/findShort/itemCategoryCode/:code/:extract': takes(
      ['branchNum', 'querySort=true', 'queryRegularPrice=true'],
      ({ params, query }, world) => {
        const sequence = sequenceOf(world, query.branchNum);
        return world
          .offered()
          .filter(({ itemCategoryCode }) => itemCategoryCode === params.code)
          .map(({ itemNum, itemCode, itemUnit, itemName, itemRegularPrice }) => ({
            ...{ itemNum, itemCode, itemUnit, itemName, itemRegularPrice },
            itemSequence: sequence.get(itemNum) ?? itemNum,
          }));
      },
    ),
    'POST updateItemSequence/:branch': takes(['itemNum', 'itemSequence'], ({ params, body }, world) => {
      const sequence = sequenceOf(world, params.branch);
      for (const { itemNum, itemSequence } of body as unknown as { itemNum: number; itemSequence: number }[])
        sequence.set(itemNum, itemSequence);
    }),
    'GET item/sort/:branch': takes(['branchNum', 'sortField', 'sortType'], ({ params, query }, world) => {
      const sequence = sequenceOf(world, params.branch);
      sequence.clear();
      const sign = query.sortType === 'DESC' ? -1 : 1;
      const price = ({ itemRegularPrice = 0 }: SeedGoods) => sign * itemRegularPrice;
      if (query.sortField)
        for (const [index, { itemNum }] of [...world.goods].sort((a, b) => price(a) - price(b)).entries())
          sequence.set(itemNum, index + 1);
    }),
  },
});
