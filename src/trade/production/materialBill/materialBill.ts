import { by, draftLines } from '#/documents/draftLines';
import { newOrder, type OrderHead } from '#/services/documents/orderFields';
import type { GoodsRecord } from '#/services/goods/records';
import { defineSlice, merge } from '#/services/session/slice';
import { $t } from '#/services/text/intl';

export interface MaterialBillMaterial {
  itemMaterialNum: number;
  itemMaterialCode: string;
  itemMaterialName: string;
  itemMaterialUnit: string;
  /** The quantity for one unit of the processed goods. Null or absent while the input field is empty. */
  posItemMaterialAmount?: number | null;
  posItemMaterialType: '原料' | '辅料';
}

interface ProcessedGoods {
  itemWorkNum: number;
  itemWorkCode: string;
  itemWorkName: string;
  itemWorkSpec?: string;
  itemWorkUnit: string;
  itemMinQuantity?: number;
}

/** Processed goods with their materials. */
export interface MaterialBillItem extends ProcessedGoods {
  details: MaterialBillMaterial[];
}

/** The materials of processed goods in some branches. */
export interface MaterialBillOrder extends OrderHead {
  /** 1 pending, 2 audited, 7 stopped. */
  orderState: number;
  /** The branches that the bill applies to. */
  branchs: { branchNum: number; branchName: string }[];
  details: MaterialBillItem[];
}

const noBill: { order: MaterialBillOrder } = {
  order: { ...newOrder, branchs: [], details: [] },
};
export type BillState = typeof noBill;

const entries = draftLines<BillState, MaterialBillItem>({
  lines: ({ order }) => order.details,
  same: by('itemWorkNum'),
  merge: true,
});

export const materialBillSlice = defineSlice({
  key: 'materialBill',
  initialState: noBill,
  reducers: {
    setOrder: merge<BillState>,
    setItem: entries.setItem,
    removeItem: entries.removeBy<string>(({ itemWorkNum }, number) => String(itemWorkNum) === number),
    clear: () => noBill,
  },
  stored: true,
  stamped: true,
  work: ({ order }) => ({
    name: $t({ defaultMessage: '物料调整单' }),
    facts: [[$t({ defaultMessage: '应用门店：' }), order.branchs.map(({ branchName }) => branchName).join(',')]],
    lines: order.details.length,
    memo: order.orderMemo,
  }),
});

/** A material of a product, as it is sent. */
export type MaterialBillLine = ProcessedGoods & MaterialBillMaterial;

const goodsOf = (line: ProcessedGoods): ProcessedGoods => ({
  itemWorkNum: line.itemWorkNum,
  itemWorkCode: line.itemWorkCode,
  itemWorkName: line.itemWorkName,
  itemWorkSpec: line.itemWorkSpec,
  itemWorkUnit: line.itemWorkUnit,
  itemMinQuantity: line.itemMinQuantity,
});
export const materialOf = (line: MaterialBillMaterial): MaterialBillMaterial => ({
  itemMaterialNum: line.itemMaterialNum,
  itemMaterialCode: line.itemMaterialCode,
  itemMaterialName: line.itemMaterialName,
  itemMaterialUnit: line.itemMaterialUnit,
  posItemMaterialAmount: line.posItemMaterialAmount,
  posItemMaterialType: line.posItemMaterialType,
});

/** Returns the lines of a stored bill grouped by processed goods. */
export function grouped(lines: readonly MaterialBillLine[]): MaterialBillItem[] {
  const found = new Map<string, MaterialBillItem>();
  for (const line of lines) {
    const entry = found.get(line.itemWorkCode);
    if (entry) entry.details.push(materialOf(line));
    else found.set(line.itemWorkCode, { ...goodsOf(line), details: [materialOf(line)] });
  }
  return [...found.values()];
}
export const flat = (items: readonly MaterialBillItem[]): MaterialBillLine[] =>
  items.flatMap((item) => item.details.map((material) => ({ ...goodsOf(item), ...materialOf(material) })));

export type BillGoods = GoodsRecord & { itemMinQuantity?: number };

/** Returns a new entry for the goods, or the given entry with the goods as a further material. */
export function withBillMaterial(goods: BillGoods, entry?: MaterialBillItem): MaterialBillItem {
  if (!entry)
    return {
      itemWorkNum: goods.itemNum,
      itemWorkCode: goods.itemCode,
      itemWorkName: goods.itemName,
      itemWorkSpec: goods.itemSpec,
      itemWorkUnit: goods.itemUnit,
      itemMinQuantity: goods.itemMinQuantity,
      details: [],
    };
  const material: MaterialBillMaterial = {
    itemMaterialNum: goods.itemNum,
    itemMaterialCode: goods.itemCode,
    itemMaterialName: goods.itemName,
    itemMaterialUnit: goods.itemUnit,
    posItemMaterialAmount: 0,
    posItemMaterialType: '原料',
  };
  return { ...entry, details: [...entry.details, material] };
}

/** Returns why goods can't be a material of the entry. */
export function refusedMaterial({ itemNum }: GoodsRecord, entry: MaterialBillItem): string | undefined {
  if (itemNum === entry.itemWorkNum) return $t({ defaultMessage: '选择的物料商品不能和加工成品一样' });
  if (entry.details.some(({ itemMaterialNum }) => itemMaterialNum === itemNum))
    return $t({ defaultMessage: '选择的物料商品不能和加工成品的组合已经存在' });
  return undefined;
}

/** Returns what an entry still needs before it can be added to the bill. */
export function missingInEntry({ details }: MaterialBillItem): string | undefined {
  if (!details.length) return $t({ defaultMessage: '请添加物料' });
  if (details.some(({ posItemMaterialAmount }) => !(Number(posItemMaterialAmount) > 0)))
    return $t({ defaultMessage: '物料单位用量必须大于零，请重新检查' });
  return undefined;
}
