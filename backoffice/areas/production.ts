import { pick } from '#/services/http/pick';
import { area, finds, page, Refusal, takes } from '../area';
import { changeStock } from '../changeStock';
import { complete } from '../documentFields';
import type { Fields } from '../documents';
import { keptList } from '../keptList';
import type { World } from '../world';
import { materialsAt } from './materialBills';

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

/** The fields of a run in the list. */
const ROW = [
  ...['processingOrderFid', 'processingOrderItemName', 'processingOrderQty'],
  ...['itemInventoryUnit', 'processingOrderCreator', 'processingOrderCreateTime', 'state'],
];

const CENTRE = ['dcBranchNum', 'systemBookCode'] as const;
const SLICE = ['limit', 'offset'] as const;

/** Returns all runs, newest first. */
const madeIn = (world: World): Fields[] => keptList(world, 'production runs', () => runsBefore(world));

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
    'POST positemmaterial.listitem': takes([...CENTRE, ...SLICE, 'branchNums', 'page'], ({ body }, world) => {
      const made = new Set(materialsAt(world, body.branchNums).map(({ itemWorkNum }) => itemWorkNum));
      return world
        .offered()
        .filter(({ itemNum }) => made.has(itemNum))
        .map(({ itemNum, itemName }) => ({ itemNum, itemName }));
    }),
    'POST processingbaseinfo.listpositem': takes(
      [
        ...[...CENTRE, ...SLICE, 'keyword', 'paging=true'],
        ...['filterInElementKit=false', 'itemType=11', 'sortField=itemNum', 'sortType=asc'],
      ] as const,
      (_, world) =>
        world
          .offered()
          .filter(({ itemType }) => itemType === 1)
          .map((goods) => ({
            ...material(world, goods),
            itemNum: goods.itemNum,
            itemCostPrice: goods.itemInventoryCostPrice,
          })),
    ),
    'POST positemmaterial.findbywork': takes(
      [...CENTRE, 'branchNums', 'itemWorkNums', 'storehouseNum'],
      ({ body }, world) =>
        materialsAt(world, body.branchNums)
          .filter(({ itemWorkNum }) => body.itemWorkNums.includes(itemWorkNum))
          .map(({ itemMaterialNum, posItemMaterialAmount }) => {
            const goods = world.goods.find(({ itemNum }) => itemNum === itemMaterialNum)!;
            return {
              ...material(world, goods, body.storehouseNum),
              itemMaterialNum,
              posItemMaterialAmount,
              price: goods.itemInventoryCostPrice,
            };
          }),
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
      [
        ...SLICE,
        'systemBookCode',
        'branchNums',
        'dateType=审核时间',
        'dateStart',
        'dateEnd',
        { state: ['stateCode=2', 'stateName=审核'] },
        'page',
        'fidKeyword',
      ],
      ({ body }, world) =>
        page(
          madeIn(world).filter(
            ({ branchNum, processingOrderFid, processingOrderCreateTime: time }) =>
              body.branchNums.includes(branchNum) &&
              finds(body.fidKeyword, [processingOrderFid]) &&
              time >= body.dateStart &&
              time <= body.dateEnd,
          ),
          body,
        ).map((order) => pick(order, ROW)),
    ),
    'POST processingorder.batchsaveandaudit': Object.assign(
      // biome-ignore lint/suspicious/noExplicitAny: the body is a list.
      ({ body }: { body: any }, world: World) => {
        for (const order of body as Fields[]) {
          const product = world.goods.find(({ itemNum }) => itemNum === order.processingOrderItemNum);
          if (!product || !order.processingOrderDetails?.length) throw new Refusal('加工单没有原料明细');
          const used = order.processingOrderDetails.map((line: Fields) => ({
            itemNum: line.itemNum,
            itemQty: line.processingOrderDetailQty,
            itemLotNumber: line.processingOrderDetailLotNumber,
          }));
          changeStock(world, { ...order, details: used }, (there, qty) => there - qty);
          const processingOrderFid = `SC${2001 + madeIn(world).length}`;
          madeIn(world).unshift({
            ...order,
            processingOrderFid,
            processingOrderItemName: product.itemName,
            itemInventoryUnit: product.itemUnit,
          });
          // The product waits for its receipt.
          const itemUsePrice = order.processingOrderMoney / order.processingOrderQty;
          const line = {
            itemNum: product.itemNum,
            itemUseUnit: product.itemUnit,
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
          ...['fromWms', 'systemBookCode', 'branchNum', 'branchName', 'state', 'processingOrderCreator'],
          ...['processingOrderCreateTime', 'processingOrderLastEditTime', 'processingOrderLastEditor'],
          ...['processingOrderDate', 'processingOrderDetails', 'processingOrderItemNum'],
          ...['processingOrderQty', 'processingOrderMoney', 'storehouseNum', 'inStorehouseNum'],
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
