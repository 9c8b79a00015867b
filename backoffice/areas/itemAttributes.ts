import { area, checkBranch, numberedPage, takes } from '../area';
import type { Fields } from '../documents';
import { HEAD_OFFICE } from '../seed/documents';
import type { SeedGoods } from '../seed/goods';
import type { World } from '../world';

const SETTINGS = [
  ...['Manage', 'SaleFlag', 'PosChangePriceFlag', 'SaleNoStoreItem', 'PriceAdj'],
  ...['PosDiscount', 'PackageActived', 'Extend1', 'Extend2', 'Extend3'],
].map((name) => `storeMatrix${name}`);

/** What head office has set. Branches inherit it until they choose something else. */
const INHERITED = {
  storeMatrixSaleFlag: true,
  storeMatrixPosChangePriceFlag: false,
  storeMatrixSaleNoStoreItem: true,
  storeMatrixPriceAdj: 'TRUE',
  storeMatrixPosDiscount: true,
  storeMatrixPackageActived: false,
};

const keyOf = (branchNum: number, { itemNum, itemGradeNum }: Fields): string =>
  `itemAttribute/${branchNum}/${itemNum}/${itemGradeNum ?? ''}`;

/** A product at a branch, followed by its grades. */
function rowsOf(item: SeedGoods, branchNum: number, world: World): Fields[] {
  const grades = item.posItemGrades ?? [];
  const variant = {
    itemNum: item.itemNum,
    itemType: grades.length ? 'GRADE' : 'STANDARD',
    itemCode: item.itemCode,
    itemBarcode: item.itemBarcode,
    itemName: item.itemName,
    itemSpec: item.itemSpec,
    itemUnit: item.itemUnit,
    itemCategory: item.itemCategory,
  };
  const variants = [
    variant,
    ...grades.map(({ itemGradeNum, itemGradeName, itemGradeCode, itemGradeBarcode }) => ({
      ...variant,
      itemGradeNum,
      itemName: itemGradeName,
      itemCode: itemGradeCode,
      itemBarcode: itemGradeBarcode,
    })),
  ];
  return variants.map((posVariant) => ({
    ...Object.fromEntries(SETTINGS.map((name) => [name, null])),
    ...(branchNum === HEAD_OFFICE && INHERITED),
    storeMatrixManage: true,
    branchNum,
    branchName: world.branches.find((branch) => branch.branchNum === branchNum)?.branchName,
    itemLabelBranches: item.itemNum % 3 ? [] : [{ itemLabelNum: 1, itemLabelName: '生鲜' }],
    ...(world.kept.get(keyOf(branchNum, posVariant)) as object | undefined),
    posVariant,
  }));
}

/** How branches sell their goods. */
export const itemAttributes = area({
  prefix: '/vireon-retail/quorix.retail.business.branchitem.',
  payload: 'result',
  snake: true,
  calls: {
    'POST pageattribute': takes(
      [
        ...['storeMatrixPriceAdj', 'storeMatrixPosDiscount', 'itemNums', 'itemCategoryCodes'],
        ...['itemDepartments', 'branchNums', 'loginBranchNum', 'pageNumber', 'pageSize'],
      ] as const,
      ({ body, account }, world) => {
        const { storeMatrixPriceAdj: adjuster, storeMatrixPosDiscount: discount, itemNums, branchNums } = body;
        const departments: string[] = body.itemDepartments;
        checkBranch(account, ...branchNums);
        const codes = body.itemCategoryCodes.join().split(',');
        const rows = world
          .offered()
          .filter(({ itemNum }) => !itemNums.length || itemNums.includes(itemNum))
          .filter(({ itemCategoryCode }) => codes.includes(itemCategoryCode))
          .filter(({ itemDepartment = '' }) => !departments.length || departments.includes(itemDepartment))
          .flatMap((item) => branchNums.flatMap((branchNum: number) => rowsOf(item, branchNum, world)))
          .filter((row) => adjuster === 'NONE' || row.storeMatrixPriceAdj === adjuster)
          .filter((row) => discount === null || row.storeMatrixPosDiscount === discount);
        return { content: numberedPage(rows, body) };
      },
    ),
    'POST updateattribute': takes(
      ['branchNum', 'branchName', { posVariantNum: ['itemNum', 'itemGradeNum'] }, 'itemLabelNums', ...SETTINGS],
      ({ body, account }, world) => {
        const { posVariantNum, branchNum, itemLabelNums: _, branchName: __, ...settings } = body as Fields;
        checkBranch(account, branchNum);
        world.kept.set(keyOf(branchNum, posVariantNum), settings);
        return null;
      },
    ),
  },
});
