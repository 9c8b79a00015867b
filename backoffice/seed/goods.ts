import type { GoodsGrade, GoodsRecord } from '#/services/goods/records';
import { sum } from '#/services/numbers/round';
import { cents } from '../amounts';
import { picture } from './pictures';
import { pinyinInitials } from './pinyin';
import { seeded } from './random';
import { tradeFields } from './tradeFields';

/** Categories by code. A longer code belongs to the category whose code it begins with. */
const CATEGORIES: [code: string, name: string][] = [
  ['01', '水果'],
  ['0101', '仁果'],
  ['010101', '苹果'],
  ['010102', '梨'],
  ['0102', '柑橘'],
  ['0103', '热带水果'],
  ['0104', '浆果'],
  ['02', '蔬菜'],
  ['0201', '叶菜'],
  ['0202', '根茎'],
  ['0203', '茄果'],
  ['03', '肉禽蛋'],
  ['0301', '鲜肉'],
  ['0302', '禽蛋'],
  ['04', '水产'],
  ['05', '乳品'],
  ['06', '粮油'],
  ['0601', '米面油'],
  ['0602', '调味品'],
  ['07', '休闲食品'],
  ['08', '饮料'],
  ['09', '日用品'],
  ['0901', '清洁'],
  ['0902', '个人护理'],
  ['10', '服务与原料'],
  ['11', '冷冻食品'],
  ['12', '烘焙'],
  ['13', '熟食'],
];
export const categories = CATEGORIES.map(([categoryCode, categoryName], i) => ({
  categoryCode,
  categoryName,
  categoryParentCode: categoryCode.length > 2 ? categoryCode.slice(0, -2) : undefined,
  categorySequence: i + 1,
}));

/**
 * Category, base unit, unit of purchase and transfer with its rate, lowest price, the part of the price that is earned,
 * names, specs.
 */
type Range = [string, unit: string, outer: string, rate: number, from: number, margin: number, string, specs: string];
const RANGES: Range[] = [
  ['010101', '公斤', '箱', 10, 9, 0.25, '红富士苹果 嘎啦苹果 黄元帅苹果 花牛苹果', '70# 80# 90#'],
  ['010102', '公斤', '箱', 10, 7, 0.28, '鸭梨 雪花梨 香梨 皇冠梨', '大果 中果'],
  ['0102', '公斤', '箱', 12, 8, 0.26, '赣南脐橙 砂糖橘 沃柑 蜜柚', '精品 统货'],
  ['0103', '公斤', '箱', 8, 15, 0.32, '香蕉 芒果 火龙果 菠萝 山竹', '一级 二级'],
  ['0104', '盒', '箱', 12, 18, 0.38, '蓝莓 草莓 树莓 巨峰葡萄', '125g 250g'],
  ['0201', '公斤', '筐', 5, 4, 0.35, '小白菜 菠菜 生菜 油麦菜 空心菜', '散装 净菜'],
  ['0202', '公斤', '袋', 20, 3, 0.3, '土豆 胡萝卜 白萝卜 洋葱 山药', '大 中'],
  ['0203', '公斤', '筐', 10, 6, 0.28, '番茄 黄瓜 茄子 青椒 南瓜', '精选 统货'],
  ['0301', '公斤', '箱', 15, 32, 0.16, '五花肉 里脊肉 排骨 牛腩', '冷鲜 冷冻'],
  ['0302', '板', '箱', 12, 18, 0.06, '鲜鸡蛋 柴鸡蛋 咸鸭蛋', '30枚 20枚'],
  ['04', '公斤', '箱', 10, 45, 0.22, '基围虾 带鱼 鲈鱼 花蛤', '鲜活 冰鲜'],
  ['05', '盒', '箱', 24, 5, 0.18, '纯牛奶 酸奶 高钙奶 儿童奶', '200ml 250ml 1L'],
  ['0601', '袋', '件', 4, 39, 0.12, '东北大米 小麦粉 小米 糯米', '5kg 10kg'],
  ['0601', '桶', '件', 4, 59, 0.11, '花生油 菜籽油 玉米油 橄榄油', '1.8L 5L'],
  ['0602', '瓶', '箱', 12, 9, 0.24, '生抽 老抽 陈醋 料酒 蚝油', '500ml 800ml'],
  ['07', '包', '箱', 40, 6, 0.32, '薯片 饼干 瓜子 坚果 海苔 牛肉干', '75g 150g 300g'],
  ['08', '瓶', '箱', 15, 4, 0.3, '矿泉水 绿茶 橙汁 可乐 豆奶 苏打水', '330ml 500ml 1.5L'],
  ['11', '袋', '箱', 10, 22, 0.24, '猪肉水饺 三鲜馄饨 手抓饼 汤圆 奶黄包', '300g 500g 1kg'],
  ['12', '个', '盘', 12, 7, 0.45, '吐司 牛角包 蛋挞 菠萝包 戚风蛋糕', '原味 奶油 全麦'],
  ['13', '份', '盘', 6, 19, 0.4, '卤牛肉 烤鸡 凉拌海带 酱鸭 凉皮', '小份 大份'],
  ['0602', '包', '箱', 30, 5, 0.2, '食盐 白砂糖 鸡精 淀粉 花椒', '200g 400g 1kg'],
  ['07', '盒', '箱', 12, 28, 0.38, '巧克力 曲奇 绿豆糕 凤梨酥 蛋卷', '150g 300g 礼盒装'],
  ['0901', '件', '箱', 20, 12, 0.26, '洗衣液 抽纸 洗洁精 垃圾袋 洗手液', '标准装 家庭装'],
  ['0902', '支', '箱', 36, 9, 0.36, '牙膏 牙刷 洗发水 沐浴露 护手霜', '标准装 旅行装'],
];

/** Specs that begin with the dearest. Others begin with the smallest. */
const DEAREST_FIRST = [
  ...['大果 中果', '精品 统货', '一级 二级', '大 中', '精选 统货'],
  ...['冷鲜 冷冻', '30枚 20枚', '鲜活 冰鲜', '标准装 旅行装'],
];

/** Returns a barcode of thirteen digits, the last of which is the check digit. Those of goods from China begin with 690. */
export function ean13(number: number, prefix = '690'): string {
  const digits = prefix + String(number).padStart(12 - prefix.length, '0');
  const sum = [...digits].reduce((total, digit, i) => total + Number(digit) * (i % 2 ? 3 : 1), 0);
  return digits + ((10 - (sum % 10)) % 10);
}

/** Barcodes of scales begin with this prefix and the product's code in five digits, before weight and price. */
export const WEIGHING_PREFIX = '22';
const weighingCode = (itemCode: string): string => WEIGHING_PREFIX + itemCode.padEnd(5, '0');

const random = seeded(20260101);

const isFresh = (category: string): boolean => category < '05';
export const departmentOf = (category: string): string => (isFresh(category) ? '生鲜部' : '食百部');
const BY_LOTS = ['0301', '04'];
/** The cost of goods managed by lot is that of the chosen lot. */
export const BY_HAND = '手工指定';
/** The chain itself packs berries, bakes and cooks. */
const OWN_MAKE = ['0104', '12', '13'];

export type SeedGoods = GoodsRecord & ReturnType<typeof tradeFields> & { itemCategoryCode: string };

type Draft = Pick<Required<GoodsRecord>, 'itemCategoryCode' | 'itemUnit' | 'itemSpec'> & {
  name: string;
  outer: string;
  rate: number;
  from: number;
  margin?: number;
  /** The number of cheaper specs. */
  rank: number;
  itemType?: number;
  /** The names of the parts of a kit, which costs as much as they do. */
  parts?: string[];
};

/** The brands of packed goods, by their main category. */
const BRANDS: Record<string, string[]> = { '05': ['晨光'], '06': ['金穗', '福满'], '09': ['洁诺'], '10': ['金穗'] };

/** Draws how dear goods are, and their brand. */
const draw = ({ itemCategoryCode }: Draft) => ({
  share: 0.8 + random.next() * 0.6,
  itemBrand: isFresh(itemCategoryCode) ? '' : random.pick(BRANDS[itemCategoryCode.slice(0, 2)] ?? ['福满']),
});

/** Returns the prices of a product. Whoever sells it on adds a part of what the shop earns. */
function pricesOf(price: number, cost: number) {
  const part = (share: number) => cents(price * share);
  const above = (share: number) => cents(cost + (price - cost) * share);
  const [bought, sent] = [above(0.05), above(0.25)];
  return {
    itemCostPrice: cents(cost),
    itemInventoryCostPrice: cents(cost),
    itemPurchasePrice: bought,
    storeItemSupplierCost: bought,
    itemLatestInPrice: bought,
    itemBasicPrice: above(0.1),
    itemTransferPrice: sent,
    itemBranchTransferPrice: sent,
    itemWholesalePrice: above(0.4),
    itemRegularPrice: price,
    itemLevel2Price: part(0.95),
    itemLevel3Price: part(0.92),
    itemLevel4Price: part(0.9),
    itemBranchSalePrice: price,
    itemMaxPrice: part(1.5),
    itemMinPrice: part(0.6),
  };
}

function goodsOf(draft: Draft, i: number) {
  const { itemCategoryCode, itemUnit, itemSpec, name, outer, rate, from, margin = 0, itemType = 1 } = draft;
  const itemNum = 1001 + i;
  const itemCode = String(itemNum);
  const itemName = `${name}${itemSpec}`;
  const shares = drawn.filter((_, at) => drafts[at]!.name === name).map(({ share }) => share);
  const share = shares.sort((one, other) => one - other)[draft.rank]!;
  const price = cents(from * share);
  const kit = draft.parts?.map(named);
  // Dear goods earn a larger part of their price.
  const cost = kit ? sum(kit.map(({ itemCostPrice = 0 }) => itemCostPrice)) : price * (1 - margin * share);
  const weighed = itemUnit === '公斤';
  const itemCategoryName = CATEGORIES.find(([code]) => code === itemCategoryCode)![1];
  const goods = {
    itemNum,
    itemCode,
    itemName,
    itemPinyin: pinyinInitials(itemName),
    itemSpec,
    itemBarcode: weighed ? weighingCode(itemCode) : ean13(itemNum),
    itemBarcodes: weighed ? weighingCode(itemCode) : `${ean13(itemNum)},${ean13(itemNum + 50_000)}`,
    itemBars: (weighed ? [weighingCode(itemCode)] : [ean13(itemNum), ean13(itemNum + 50_000)]).map((itemBarCode) => ({
      itemBarCode,
    })),
    itemType,
    itemCategoryCode,
    itemCategory: itemCategoryName,
    itemCategoryName,
    itemDepartment: departmentOf(itemCategoryCode),
    itemBrand: drawn[i]!.itemBrand,
    itemCostMode: BY_LOTS.includes(itemCategoryCode) ? BY_HAND : '加权平均法',
    itemUnit,
    itemAssistUnit: weighed ? '个' : outer,
    itemAssistRate: weighed ? 0.25 : rate,
    itemInventoryUnit: outer,
    itemInventoryRate: rate,
    itemTransferUnit: outer,
    itemTransferRate: rate,
    itemPurchaseUnit: outer,
    itemPurchaseRate: rate,
    itemWholesaleUnit: outer,
    itemWholesaleRate: rate,
    ...pricesOf(price, cost),
    itemWeightFlag: weighed,
    itemManufactureFlag: itemType === 9 || OWN_MAKE.includes(itemCategoryCode),
    itemMinQuantity: OWN_MAKE.includes(itemCategoryCode) ? 10 : undefined,
    // Some goods are in each state, so that filters by it find them.
    itemSaleCeaseFlag: i % 47 === 46,
    itemStockCeaseFlag: i % 47 === 45,
    itemEliminativeFlag: i % 47 === 44,
    itemValidPeriod: isFresh(itemCategoryCode) ? 12 : 180,
    posImageDTOS: [{ posImageId: itemNum, posImageUrl: picture(name, itemCategoryCode) }],
    posItemKits: kit?.map((posItem) => ({ itemNum, kitItemNum: posItem.itemNum, posItemKitAmount: 1, posItem })),
  };
  return { ...goods, ...tradeFields(goods) };
}

const ordinary = RANGES.flatMap(([itemCategoryCode, itemUnit, outer, rate, from, margin, names, specs]): Draft[] =>
  names.split(' ').flatMap((name) =>
    specs.split(' ').map((itemSpec, at, all) => {
      const rank = DEAREST_FIRST.includes(specs) ? all.length - 1 - at : at;
      return { itemCategoryCode, itemUnit, outer, rate, from, margin, name, itemSpec, rank };
    }),
  ),
);
export const SERVICE = 5;
/** Goods of the rarer types. */
const special: Draft[] = [
  {
    ...{ name: '水果礼盒', itemSpec: '四种装', itemCategoryCode: '01', itemUnit: '盒', from: 52, itemType: 6 },
    parts: ['红富士苹果', '香梨', '赣南脐橙', '火龙果'],
  },
  {
    ...{ name: '早餐组合', itemSpec: '牛奶饼干', itemCategoryCode: '05', itemUnit: '份', from: 8, itemType: 4 },
    parts: ['纯牛奶', '饼干'],
  },
  { name: '送货上门', itemSpec: '', itemCategoryCode: '10', itemUnit: '次', from: 5, margin: 0.2, itemType: SERVICE },
  { name: '高筋面粉', itemSpec: '25kg', itemCategoryCode: '10', itemUnit: '袋', from: 96, margin: 0.12, itemType: 9 },
].map((each) => ({ ...each, outer: each.itemUnit, rate: 1, rank: 0 }));

const drafts = [...ordinary, ...special];
const drawn = drafts.map(draw);
/** Kits come after their parts. */
export const goods: SeedGoods[] = [];
const named = (name: string): SeedGoods => goods.find(({ itemName }) => itemName.startsWith(name))!;
for (const [i, draft] of drafts.entries()) goods.push(goodsOf(draft, i));

/** Gives some apples grades, with their own barcodes and prices. */
for (const [i, apple] of goods.slice(0, 2).entries()) {
  apple.itemType = 10;
  apple.posItemGrades = ['特级', '一级'].map((grade, g): GoodsGrade => {
    const worth = g ? 0.9 : 1.2;
    const price = cents(apple.itemRegularPrice! * worth);
    return {
      itemGradeNum: (i + 1) * 10 + g,
      itemGradeName: `${apple.itemName}(${grade})`,
      itemGradeCode: `${apple.itemCode}${g + 1}`,
      itemGradeBarcode: ean13(90_000 + i * 10 + g),
      itemGradeBarcodes: ean13(90_000 + i * 10 + g),
      itemGradeSpec: apple.itemSpec,
      itemGradePinyin: apple.itemPinyin,
      itemGradeUnit: apple.itemUnit,
      itemGradeRate: 1,
      itemGradeRegularPrice: price,
      itemGradeLevel2Price: cents(price * 0.95),
      itemGradeLevel3Price: cents(price * 0.92),
      itemGradeLevel4Price: cents(price * 0.9),
      itemWholesalePrice: cents(apple.itemWholesalePrice! * worth),
      itemGradeWeightFlag: true,
    };
  });
}

const unit = (itemUnitName: string, itemUnitType: string) => ({ itemUnitName, itemUnitRate: 1, itemUnitType });
export const units = [
  ...[...new Set(goods.flatMap(({ itemUnit, itemTransferUnit }) => [itemUnit, itemTransferUnit!]))].map((name) =>
    unit(name, '固定换算'),
  ),
  unit('条', '浮动换算'),
];
