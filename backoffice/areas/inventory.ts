import { area } from '../area';

export const inventory = area({
  prefix: '/vireon-center/v2/inventory/',
  payload: 'content',
  ownBranches: true,
  calls: {
    'GET findItemLots/storehouseNum/:storehouse/itemNum/:item': ({ params }, world) =>
      world.lots.filter(
        ({ storehouseNum, itemNum }) => storehouseNum === Number(params.storehouse) && itemNum === Number(params.item),
      ),
    'GET findBatchItemLots': ({ query }, world) =>
      world.lots
        .filter(
          ({ storehouseNum, itemNum }) =>
            storehouseNum === Number(query.storehouseNum) && itemNum === Number(query.itemNum),
        )
        .map(({ lotProducingDate }, i) => ({ pri: i + 1, lotProducingDate })),
    'POST findItemInventories': ({ body }, world) =>
      (body.itemNums as number[]).map((itemNum) => ({
        itemNum,
        inventoryAmount: world.stock.get(`${body.storehouseNum}/${itemNum}`) ?? 0,
        inventoryAssistAmount: 0,
      })),
  },
});
