import { type GoodsInfoItem, goodsItemFields } from '#/services/goods/goodsInfo';
import type { GoodsInfoForm } from '#/services/goods/goodsInfoService';
import { pick } from '#/services/http/pick';
import { area, Refusal, takes } from '../area';
import type { SeedGoods } from '../seed/goods';
import type { World } from '../world';

/** Goods data of head office: records, codes, barcodes, templates, departments, attributes. */

const MEMBER = { posItemKits: ['itemNum', 'kitItemNum', 'posItemKitAmount', 'posItemAmountUnFixed'] } as const;

const IDENTITY = [
  ...(['itemCode', 'itemName', 'itemBarcode', 'itemSpec', 'itemPinyin', 'itemUnit', 'itemCostMode'] as const),
  ...(['itemAssistUnit', 'itemAssistRate'] as const),
];

/** The fields of a saved record: all that a lookup returns, and those that only a save has. */
export const RECORD = [
  ...goodsItemFields.filter((field) => field !== 'posItemKits'),
  MEMBER,
  ...IDENTITY,
  ...['itemNum', 'itemBarcodes', 'itemCategoryName', 'itemBrand', 'itemMemo', 'itemNoteInfo'],
  ...['itemOutTax', 'itemInTax', 'itemFixAssistWholesalePrice', 'itemFixAssistTransferPrice'],
  ...['appPosImages', 'appUserName', 'branchNum', 'managementTemplateNums'],
  // Fields that only the editor needs.
  ...['profit', 'images', 'itemExtends'],
  ...['supplierNum', 'supplierAgreementNo', 'supplierAgreementNos', 'managementStyleType'],
  ...['storeItemSupplierDefault', 'storeItemSupplierMin', 'storeItemSupplierCost', 'grossRate', 'specialGrossRate'],
];

/** A template is sent as the editor's whole record. */
const MODEL = ['itemScopes', 'supplier', 'supplierAgreement', 'supplierAgreements', 'manageTemplates'];

const barcodesOf = ({ itemBarcodes = '', posItemGrades = [] }: SeedGoods): string[] => [
  ...itemBarcodes.split(','),
  ...posItemGrades.map(({ itemGradeBarcode = '' }) => itemGradeBarcode),
];

const attributes = [
  { id: 'itemExtend1', itemExtendName: '等级', itemExtendType: '参数', itemExtendValues: ['A级', 'B级', 'C级'] },
  { id: 'itemExtend2', itemExtendName: '上市日期', itemExtendType: '日期' },
  { id: 'itemExtend3', itemExtendName: '储存条件', itemExtendType: '文本' },
  { id: 'itemExtend4', itemExtendName: '未启用', itemExtendType: '参数', itemExtendValues: [] },
];

const REQUEST_TEMPLATES = ['日配商品', '周配商品', '节日商品'].map((branchItemName, i) => ({
  requestTemplateNum: i + 1,
  branchItemName,
}));

const model = {
  itemType: 1,
  itemCostMode: '加权平均法',
  itemUnit: '件',
  itemPurchaseUnit: '件',
  itemPurchaseRate: 1,
  itemInventoryUnit: '件',
  itemInventoryRate: 1,
  itemTransferUnit: '件',
  itemTransferRate: 1,
  itemWholesaleUnit: '件',
  itemWholesaleRate: 1,
  itemDiscounted: true,
  itemPointActived: true,
  itemPriceAdj: 2,
  itemMethod: '购销',
};

type SentRecord = Partial<SeedGoods> &
  Pick<GoodsInfoForm, 'appPosImages'> & { appUserName?: string; branchNum?: number };

/** Returns the next free code of a category. */
function codeIn(category = '', world: World): string {
  const codes = world.goods.filter(({ itemCode }) => itemCode.startsWith(category));
  return `${category}${String(codes.length + 1).padStart(4, '0')}`;
}

/** Stores a record. Its new pictures were uploaded before, and are added to those of the product. */
export function saveRecord(body: SentRecord, world: World): void {
  const { appPosImages, appUserName: _, branchNum: __, posImageDTOS: ___, ...record } = body;
  const { itemNum, itemCode, itemName } = record;
  if (!itemName) throw new Refusal('商品名称不能为空');
  if (itemCode && world.goods.some((other) => other.itemCode === itemCode && other.itemNum !== itemNum))
    throw new Refusal('商品代码已存在');
  const known = world.goods.find((other) => other.itemNum === itemNum);
  if (itemNum && !known) throw new Refusal('商品不存在');
  const { itemBarcode, itemBars = [] } = record;
  // The editor sends the first barcode separately.
  const others = itemBars.filter(({ itemBarCode }) => itemBarCode !== itemBarcode);
  const bars = [{ itemBarCode: itemBarcode }, ...others].filter(({ itemBarCode }) => itemBarCode);
  const saved = {
    ...record,
    itemBars: bars,
    itemBarcodes: bars.map(({ itemBarCode }) => itemBarCode).join(','),
    itemPurchasePrice: record.itemCostPrice,
    posItemGrades: record.posItemGrades?.map((grade) => ({
      ...grade,
      itemGradeNum: grade.itemGradeNum ?? 900_000 + world.issue(),
    })),
    posItemKits:
      record.posItemKits?.map((member) => ({
        ...member,
        posItem: world.goods.find((part) => part.itemNum === member.kitItemNum),
      })) ?? known?.posItemKits,
    posImageDTOS: [...(known?.posImageDTOS ?? []), ...(appPosImages ?? [])],
    // All branches of the demo chain begin with the company's prices.
    itemBranchSalePrice: record.itemRegularPrice,
    itemBranchTransferPrice: record.itemTransferPrice,
    itemLastEditTime: world.time(),
  };
  if (known) Object.assign(known, saved);
  else {
    const number = Math.max(...world.goods.map((each) => each.itemNum)) + 1;
    const members = saved.posItemKits?.map((member) => ({ ...member, itemNum: number }));
    world.goods.push({
      ...saved,
      itemNum: number,
      itemCode: itemCode || codeIn(record.itemCategoryCode, world),
      posItemKits: members,
      itemDelTag: false,
    } as SeedGoods);
  }
}

export const goodsArchive = area({
  prefix: '/vireon-center/v2/basic/',
  payload: 'content',
  calls: {
    'POST saveOrUpdateItem': takes(RECORD, ({ body }, world) => saveRecord(body, world)),
    'POST deleteItem': takes(['itemNum'], ({ body }, world) => {
      const gone = world.goods.find(({ itemNum }) => itemNum === body.itemNum);
      if (!gone) throw new Refusal('商品不存在');
      gone.itemDelTag = true;
    }),
    'POST checkItemBarcode': takes(['itemNum', 'itemBarcode'], ({ body }, world) => {
      const wanted = String(body.itemBarcode ?? '')
        .split(',')
        .filter(Boolean);
      const holder = world.goods.find(
        (item) => item.itemNum !== body.itemNum && barcodesOf(item).some((code) => wanted.includes(code)),
      );
      if (holder) throw new Refusal(`条码已被商品${holder.itemName}使用`);
    }),
    'POST checkItemCode': takes(['itemCode'], ({ body }, world) => {
      if (world.goods.some(({ itemCode }) => itemCode === body.itemCode)) throw new Refusal('商品代码已存在');
    }),
    'GET getItemCode/:category': ({ params }, world) => codeIn(params.category, world),
    'GET findKitParentItems/:item': ({ params }, world) =>
      world
        .offered()
        .filter(({ posItemKits = [] }) => posItemKits.some(({ kitItemNum }) => kitItemNum === Number(params.item)))
        .map((kit) => pick(kit, ['itemNum', 'itemCode', 'itemName'])),
    'GET posItemParam/find': () => attributes,
    'GET findRequestTemplate': takes(['branchNum'], () => REQUEST_TEMPLATES),
    'GET findPosItemModel': (_, world) => world.kept.get('goods model') ?? model,
    'POST savePosItemModel': takes([...RECORD, ...MODEL], ({ body }, world) => {
      world.kept.set('goods model', pick(body as GoodsInfoItem, [...goodsItemFields, ...IDENTITY]));
    }),
    'POST saveItemDepartment': takes(['itemDepartmentName'], ({ body }, world) => {
      if (world.departments.includes(body.itemDepartmentName)) throw new Refusal('部门已存在');
      world.departments.push(body.itemDepartmentName);
    }),
  },
});
