import { area, takes } from '../area';
import { documentKind } from '../documentKind';
import type { Fields } from '../documents';
import { SHOPS } from '../seed/documents';
import type { World } from '../world';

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
  header: ({ pick }, _, others) => {
    const { goods, branches } = others as World;
    const [made] = goods.filter(({ itemManufactureFlag }) => itemManufactureFlag);
    return {
      branchNum: pick(SHOPS),
      branchs: branches.slice(0, 2).map(({ branchNum, branchName }) => ({ branchNum, branchName })),
      details: goods.slice(0, 2).map((material, i) => lineOf(made!, material, i + 0.5)),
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
      return made ? [lineOf(made, goods[0]!, 0.5)] : [];
    }),
  },
});
