import { area, inAskedOrder, PAGE, Refusal, takes } from '../area';
import { before } from '../clock';
import type { Fields } from '../documents';
import { isSupplied } from '../seed/documents';
import type { World } from '../world';

const SUPPLIER = [
  ...['supplierNum', 'supplierCode', 'supplierName', 'supplierPin', 'supplierKind', 'supplierLinkman'],
  ...['supplierLinktel', 'supplierMethod', 'supplierSettleDays', 'supplierSettlePeriod'],
  ...['supplierSettlementType', 'supplierSettlementModel', 'supplierShared', 'areaBranch', 'supplierAddr'],
  ...['supplierMemo', 'timestamp', 'branchNum', 'supplierMinOrderMoney', 'supplierMinMoneyType'],
];
const TYPE = ['supplierCategoryCode', 'supplierCategoryName', 'supplierCategoryEnabled'];

const numbered =
  (num: unknown) =>
  ({ supplierNum }: Fields): boolean =>
    supplierNum === Number(num);

function known(world: World, num: unknown): Fields {
  const supplier = world.suppliers.find(numbered(num));
  if (!supplier) throw new Refusal('供应商不存在');
  return supplier;
}

/** Suppliers, their types, and their products. */
export const suppliers = area({
  prefix: '/vireon-center/v2/',
  payload: 'content',
  calls: {
    'GET purchase/supplier/read': takes(['supplierNum'], ({ query }, world) => known(world, query.supplierNum)),
    'POST basic/saveOrUpdateSupplier': takes(SUPPLIER, ({ body }, world) => {
      const isTaken = ({ supplierNum, supplierCode }: Fields) =>
        supplierCode === body.supplierCode && supplierNum !== body.supplierNum;
      if (world.suppliers.some(isTaken)) throw new Refusal('供应商代码已存在');
      const saved = { ...body, timestamp: world.time() };
      if (body.supplierNum) return Object.assign(known(world, body.supplierNum), saved);
      const added = { ...saved, supplierNum: 1000 + world.issue() };
      (world.suppliers as Fields[]).unshift(added);
      return added;
    }),
    'POST basic/deleteSupplier': takes(['branchNum', 'supplierNum'], ({ body }, world) => {
      known(world, body.supplierNum);
      world.suppliers.splice(world.suppliers.findIndex(numbered(body.supplierNum)), 1);
    }),
    'GET basic/getSupplierCode/:type': ({ params }, world) => `${params.type}${String(world.issue()).padStart(4, '0')}`,
    'GET basic/getSupplierType': (_, world) => world.supplierTypes,
    'POST basic/saveSupplierType': takes([...TYPE, 'add'], ({ body: { add, ...type } }, world) => {
      const stored = world.supplierTypes.find(
        ({ supplierCategoryCode }) => supplierCategoryCode === type.supplierCategoryCode,
      );
      if (add && stored) throw new Refusal('类型代码已存在');
      if (stored) Object.assign(stored, type);
      else (world.supplierTypes as Fields[]).push(type);
    }),
    'POST basic/deleteSupplierType': takes(TYPE, ({ body }, world) => {
      world.supplierTypes = world.supplierTypes.filter(
        ({ supplierCategoryCode }) => supplierCategoryCode !== body.supplierCategoryCode,
      );
    }),
    'POST purchase/storeItemSupplier/find': takes(
      ['itemNum', 'branchNums', 'supplierNum', 'supplierName', 'sortField', 'sortType', ...PAGE],
      ({ body }, world) => {
        const goods = world.goods.find(({ itemNum }) => itemNum === body.itemNum);
        const rows = world.suppliers
          .filter(({ supplierNum }) => !body.supplierNum || supplierNum === body.supplierNum)
          .filter((supplier) => goods && isSupplied(goods, supplier))
          .filter(({ supplierName }) => supplierName.includes(body.supplierName ?? ''))
          .map(({ supplierNum, supplierName }, i) => {
            const asked = { supplierNum, branchNum: body.branchNums, itemNums: body.itemNum, orderState: 2, limit: 1 };
            const receipts = world.documents('receive');
            const [latest] = receipts.find(asked).map(({ orderFid }) => receipts.read(orderFid));
            const line = latest?.details.find(({ itemNum }: Fields) => itemNum === body.itemNum);
            return {
              supplierNum,
              supplierName,
              branchName: world.branches.find(({ branchNum }) => branchNum === Number(body.branchNums))?.branchName,
              storeItemSupplierLastestPrice: line?.itemPrice ?? goods?.itemPurchasePrice,
              // The first receipts are of the last month.
              storeItemSupplierLastestTime: latest?.orderAuditTime ?? before(world.clock(), 40 + i, '08:12:30'),
            };
          });
        return inAskedOrder(rows, body);
      },
    ),
  },
});
