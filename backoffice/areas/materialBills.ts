import { area, takes } from '../area';
import { documentKind } from '../documentKind';
import type { Fields } from '../documents';
import { SHOPS } from '../seed/documents';
import { goods, type SeedGoods } from '../seed/goods';
import type { World } from '../world';

/** One material of one product. */
const lineOf = (made: Fields, material: Fields, posItemMaterialAmount: number): Fields => ({
  itemWorkNum: made.itemNum,
  itemWorkCode: made.itemCode,
  itemWorkName: made.itemName,
  itemWorkSpec: made.itemSpec,
  itemWorkUnit: made.itemUnit,
  itemMinQuantity: made.itemMinQuantity,
  itemMaterialNum: material.itemNum,
  itemMaterialCode: material.itemCode,
  itemMaterialName: material.itemName,
  itemMaterialUnit: material.itemUnit,
  posItemMaterialAmount,
  posItemMaterialType: '原料',
});

/** What goes into a piece of each pastry, and into a portion of prepared food. */
const RECIPES = {
  吐司: { 小麦粉: 0.1, 白砂糖: 0.05 },
  牛角包: { 小麦粉: 0.02, 纯牛奶: 0.1 },
  蛋挞: { 鲜鸡蛋: 0.02, 纯牛奶: 0.2 },
  菠萝包: { 小麦粉: 0.02, 白砂糖: 0.1 },
  戚风蛋糕: { 小麦粉: 0.05, 鲜鸡蛋: 0.15 },
  卤牛肉: { 牛腩: 0.25, 生抽: 0.02 },
  凉皮: { 淀粉: 0.5, 陈醋: 0.02 },
};

const named = (name: string): Fields => goods.find(({ itemName }) => itemName.startsWith(name))!;
const usualLines = Object.entries(RECIPES).flatMap(([made, materials]) =>
  Object.entries(materials).map(([name, amount]) => lineOf(named(made), named(name), amount)),
);

/** Whether the seeded bills tell what a product is made of. */
export const hasRecipe = ({ itemNum }: Pick<SeedGoods, 'itemNum'>): boolean =>
  usualLines.some(({ itemWorkNum }) => itemWorkNum === itemNum);

const bills = documentKind('materialBill', {
  series: 'WL',
  rights: { make: '物料调整单制单', audit: '物料调整单审核' },
  branches: ['branchNum'],
  trade: 'Inventory',
  fields: ['branchs'],
  row: ['orderFid', 'orderState', 'branchName', 'orderCreator', 'orderCreateTime'],
  filters: {
    applyBranchNums: ({ branchs }, wanted) =>
      branchs.some(({ branchNum }: Fields) => String(wanted).split(',').includes(String(branchNum))),
  },
  header: ({ pick }, { world }) => ({
    branchNum: pick(SHOPS),
    branchs: world.branches.map(({ branchNum, branchName }) => ({ branchNum, branchName })),
    details: usualLines,
  }),
});

/** Returns the materials of all goods that some branches make. For each of the goods the newest audited bill counts. */
export function materialsAt(world: World, branchNums: unknown): Fields[] {
  const stored = world.documents('materialBill');
  const applied = stored.find({ orderState: 2, applyBranchNums: String(branchNums), limit: 1000 });
  const newest = new Map<number, string>();
  return applied.flatMap(({ orderFid }) =>
    stored.read(orderFid).details.filter(({ itemWorkNum }: Fields) => {
      if (!newest.has(itemWorkNum)) newest.set(itemWorkNum, orderFid);
      return newest.get(itemWorkNum) === orderFid;
    }),
  );
}

export const materialBills = area({
  prefix: '/vireon-center/v2/basic/posItemMaterialOrder/',
  payload: 'content',
  calls: {
    'POST find': bills.find,
    'GET read/:id': bills.read,
    'POST saveOrUpdate': bills.save,
    'POST findItemDetail': takes(['itemWorkNums', 'branchNums'], ({ body }, world) =>
      materialsAt(world, body.branchNums).filter(({ itemWorkNum }) => itemWorkNum === Number(body.itemWorkNums)),
    ),
  },
});
