import { area, takes } from '../area';
import { documentKind } from '../documentKind';
import type { Fields } from '../documents';
import { SHOPS } from '../seed/documents';

/** One material of one product. */
const lineOf = (made: Fields, material: Fields, posItemMaterialAmount: number): Fields => ({
  itemWorkNum: made.itemNum,
  itemWorkCode: made.itemCode,
  itemWorkName: made.itemName,
  itemWorkSpec: made.itemSpec,
  itemWorkUnit: made.itemUnit,
  itemMinQuantity: 10,
  itemMaterialNum: material.itemNum,
  itemMaterialCode: material.itemCode,
  itemMaterialName: material.itemName,
  itemMaterialUnit: material.itemUnit,
  posItemMaterialAmount,
  posItemMaterialType: '原料',
});

/** Bread, and what goes into a piece of it. */
const bread = (goods: Fields[]): Fields => goods.find(({ itemName }) => itemName.startsWith('吐司'))!;
const materials = (goods: Fields[]): Fields[] =>
  ['小麦粉', '白砂糖'].map((name) => goods.find(({ itemName }) => itemName.startsWith(name))!);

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
  header: ({ pick }, { world: { goods, branches } }) => {
    return {
      branchNum: pick(SHOPS),
      branchs: branches
        .filter(({ branchNum }) => SHOPS.includes(branchNum))
        .map(({ branchNum, branchName }) => ({ branchNum, branchName })),
      details: materials(goods).map((material, i) => lineOf(bread(goods), material, [0.1, 0.05][i]!)),
    };
  },
});

export const materialBills = area({
  prefix: '/vireon-center/v2/basic/posItemMaterialOrder/',
  payload: 'content',
  calls: {
    'POST find': bills.find,
    'GET read/:id': bills.read,
    'POST saveOrUpdate': bills.save,
    'POST findItemDetail': takes(['itemWorkNums', 'branchNums'], ({ body }, { goods }) => {
      const made = goods.find(({ itemNum }) => itemNum === Number(body.itemWorkNums));
      return made ? [lineOf(made, materials(goods)[0]!, 0.5)] : [];
    }),
  },
});
