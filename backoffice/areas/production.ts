import { pick } from '#/services/http/pick';
import { area, Refusal, takes } from '../area';
import { complete } from '../documentFields';
import type { Fields } from '../documents';
import type { World } from '../world';

/** The materials of boxes of prepared food, each with the same share. */
const RECIPES = [
  { itemNum: 90001, itemName: '番茄牛腩净菜盒', of: ['番茄', '牛腩'] },
  { itemNum: 90002, itemName: '番茄切片盒', of: ['番茄'] },
];
const SHARE = 0.25;

/** The fields that materials have both in a bill and by themselves. */
const material = ({ stock }: World, goods: Fields, storehouseNum?: number): Fields => ({
  itemName: goods.itemName,
  itemCode: goods.itemCode,
  itemSpec: goods.itemSpec,
  itemUnit: goods.itemUnit,
  itemInventoryUnit: goods.itemInventoryUnit,
  itemInventoryRate: goods.itemInventoryRate,
  itemPurchaseUnit: goods.itemPurchaseUnit,
  itemPurchaseRate: goods.itemPurchaseRate,
  itemTransferUnit: goods.itemTransferUnit,
  itemTransferRate: goods.itemTransferRate,
  itemWholesaleUnit: goods.itemWholesaleUnit,
  itemWholesaleRate: goods.itemWholesaleRate,
  itemAssistUnit: goods.itemUnit,
  itemAssistRate: 1,
  itemFixedIs: true,
  itemCostMode: goods.itemCostMode,
  inventoryQty: stock.get(`${storehouseNum}/${goods.itemNum}`) ?? 0,
});

const recipeOf = (itemNum: unknown) => RECIPES.find((recipe) => recipe.itemNum === Number(itemNum));
const materialsOf = ({ goods }: World, { of }: (typeof RECIPES)[number]): Fields[] =>
  of.flatMap((part) => goods.find(({ itemName, itemType }) => itemType === 1 && itemName.includes(part)) ?? []);

/** The fields of a run in the list. */
const ROW = [
  'processingOrderFid',
  'processingOrderItemName',
  'processingOrderQty',
  'itemInventoryUnit',
  'processingOrderCreator',
  'processingOrderCreateTime',
  'state',
];

const CENTRE = ['dcBranchNum', 'systemBookCode'] as const;
const SLICE = ['limit', 'offset'] as const;

const made = new WeakMap<World, Fields[]>();
/** Returns all runs, newest first. */
const madeIn = (world: World): Fields[] => {
  if (!made.has(world)) made.set(world, runsBefore(world));
  return made.get(world)!;
};

/** The runs that made the goods of the receipts. */
const runsBefore = (world: World): Fields[] => {
  const receipts = world.documents('productionReceipt');
  return receipts.find({ limit: 1000 }).flatMap(({ orderFid, branchNum, orderCreator, orderCreateTime }) =>
    receipts.read(orderFid).details.map((line: Fields) => ({
      branchNum,
      processingOrderFid: line.processingOrderFid,
      processingOrderItemName: line.itemName,
      processingOrderQty: line.itemUseQty,
      itemInventoryUnit: line.itemUseUnit,
      processingOrderCreator: orderCreator,
      processingOrderCreateTime: orderCreateTime,
    })),
  );
};

/** Products that branches make of raw materials. */
export const production = area({
  prefix: '/vireon-center/center/processing/quorix.vio.',
  payload: 'data',
  snake: true,
  calls: {
    'POST positemmaterial.listitem': takes([...CENTRE, ...SLICE, 'branchNums', 'page'], () =>
      RECIPES.map(({ itemNum, itemName }) => ({ itemNum, itemName })),
    ),
    'POST processingbaseinfo.listpositem': takes(
      [...CENTRE, ...SLICE, 'filterInElementKit', 'itemType', 'keyword', 'paging', 'sortField', 'sortType'],
      (_, world) =>
        world.goods
          .filter(({ itemType }) => itemType === 1)
          .map((goods) => ({
            ...material(world, goods),
            itemNum: goods.itemNum,
            itemCostPrice: goods.itemInventoryCostPrice,
          })),
    ),
    'POST positemmaterial.findbywork': takes(
      [...CENTRE, 'branchNums', 'itemWorkNums', 'storehouseNum'],
      ({ body }, world) => {
        const recipe = recipeOf(body.itemWorkNums[0]);
        if (!recipe) return [];
        return materialsOf(world, recipe).map((goods) => ({
          ...material(world, goods, body.storehouseNum),
          itemMaterialNum: goods.itemNum,
          posItemMaterialAmount: SHARE,
          price: goods.itemInventoryCostPrice,
        }));
      },
    ),
    'POST processingorder.listinventoryln': takes(
      [...CENTRE, 'itemNums', 'storehouseNums', 'paging', 'sortBy', 'sortField'],
      ({ body }, world) =>
        world.lots
          .filter((lot) => body.itemNums.includes(lot.itemNum) && body.storehouseNums.includes(lot.storehouseNum))
          .map((lot) => ({
            inventoryLnDetailLotNumber: lot.lotNumber,
            inventoryLnDetailProducingDate: lot.lotProducingDate,
            inventoryLnDetailUseRate: lot.lotRate,
          })),
    ),
    'POST processingorder.orderlist': takes(
      [...SLICE, 'systemBookCode', 'branchNums', 'dateType', 'dateStart', 'dateEnd', 'state', 'page', 'fidKeyword'],
      ({ body }, world) =>
        madeIn(world)
          .filter(
            ({ branchNum, processingOrderFid, processingOrderCreateTime: time }) =>
              body.branchNums.includes(branchNum) &&
              processingOrderFid.includes(body.fidKeyword) &&
              time >= body.dateStart &&
              time <= body.dateEnd,
          )
          .slice(body.offset, body.offset + body.limit)
          .map((order) => pick(order, ROW)),
    ),
    'POST processingorder.batchsaveandaudit': Object.assign(
      // biome-ignore lint/suspicious/noExplicitAny: the body is a list.
      ({ body }: { body: any }, world: World) => {
        for (const order of body as Fields[]) {
          const recipe = recipeOf(order.processingOrderItemNum);
          if (!recipe || !order.processingOrderDetails?.length) throw new Refusal('加工单没有原料明细');
          const processingOrderFid = `SC${2001 + madeIn(world).length}`;
          madeIn(world).unshift({
            ...order,
            processingOrderFid,
            processingOrderItemName: recipe.itemName,
            itemInventoryUnit: '盒',
          });
          // The product waits for its receipt.
          const itemUsePrice = order.processingOrderMoney / order.processingOrderQty;
          const line = {
            itemNum: recipe.itemNum,
            itemName: recipe.itemName,
            itemCode: String(recipe.itemNum),
            itemUnit: '盒',
            itemUseUnit: '盒',
            itemUseRate: 1,
            itemUseQty: order.processingOrderQty,
            itemQty: order.processingOrderQty,
            itemPrice: itemUsePrice,
            itemUsePrice,
            processingOrderFid,
          };
          const { branchNum, inStorehouseNum: storehouseNum, processingOrderCreator: orderCreator } = order;
          world
            .documents('productionReceipt')
            .add(complete({ branchNum, storehouseNum, orderCreator, orderDate: '', details: [line] }, world));
        }
      },
      {
        fields: [
          'fromWms',
          'systemBookCode',
          'branchNum',
          'branchName',
          'state',
          'processingOrderCreator',
          'processingOrderCreateTime',
          'processingOrderLastEditTime',
          'processingOrderLastEditor',
          'processingOrderDate',
          'processingOrderDetails',
          'processingOrderItemNum',
          'processingOrderQty',
          'processingOrderMoney',
          'storehouseNum',
          'inStorehouseNum',
        ],
      },
    ),
  },
});

/** Rules of the account set for goods. */
export const goodsRules = area({
  prefix: '/vireon-center/center/base/quorix.vio.positemparam.',
  payload: 'data',
  snake: true,
  calls: { 'GET read': () => ({ enableInventoryLnDetailRate: true }) },
});
