import type { GoodsGrade, GoodsRecord, LotRecord } from '#/services/goods/records';
import { storehouses } from './chain';
import { seeded } from './random';

/** Categories by code; a longer code lies below the shorter one it begins with. */
const CATEGORIES: [code: string, name: string][] = [
  ['01', '水果'],
  ['0101', '仁果'],
  ['010101', '苹果'],
  ['010102', '梨'],
  ['0102', '柑橘'],
  ['0103', '热带水果'],
  ['02', '蔬菜'],
  ['0201', '叶菜'],
  ['0202', '根茎'],
  ['03', '肉禽蛋'],
  ['0301', '鲜肉'],
  ['0302', '禽蛋'],
  ['04', '水产'],
  ['05', '乳品'],
  ['06', '粮油'],
  ['07', '休闲食品'],
  ['08', '饮料'],
  ['09', '日用品'],
];
export const categories = CATEGORIES.map(([categoryCode, categoryName], i) => ({
  categoryCode,
  categoryName,
  categoryParentCode: categoryCode.length > 2 ? categoryCode.slice(0, -2) : undefined,
  categorySequence: i + 1,
}));

/** Category, unit, transfer unit and rate, price from, names, specs. */
const RANGES: [
  category: string,
  unit: string,
  transfer: string,
  rate: number,
  price: number,
  names: string,
  specs: string,
][] = [
  ['010101', '公斤', '箱', 10, 9, '红富士苹果 嘎啦苹果 黄元帅苹果 花牛苹果', '70# 80# 90#'],
  ['010102', '公斤', '箱', 10, 7, '鸭梨 雪花梨 香梨 皇冠梨', '大果 中果'],
  ['0102', '公斤', '箱', 12, 8, '赣南脐橙 砂糖橘 沃柑 蜜柚', '精品 统货'],
  ['0103', '公斤', '箱', 8, 15, '香蕉 芒果 火龙果 菠萝 山竹', '一级 二级'],
  ['0201', '公斤', '筐', 5, 4, '小白菜 菠菜 生菜 油麦菜 空心菜', '散装 净菜'],
  ['0202', '公斤', '袋', 20, 3, '土豆 胡萝卜 白萝卜 洋葱 山药', '大 中'],
  ['0301', '公斤', '箱', 15, 32, '五花肉 里脊肉 排骨 牛腩', '冷鲜 冷冻'],
  ['0302', '板', '箱', 12, 18, '鲜鸡蛋 柴鸡蛋 咸鸭蛋', '30枚 20枚'],
  ['04', '公斤', '箱', 10, 45, '基围虾 带鱼 鲈鱼 花蛤', '鲜活 冰鲜'],
  ['05', '盒', '箱', 24, 5, '纯牛奶 酸奶 高钙奶 儿童奶', '200ml 250ml 1L'],
  ['06', '袋', '件', 4, 39, '东北大米 小麦粉 花生油 菜籽油', '5kg 10kg'],
  ['07', '包', '箱', 40, 6, '薯片 饼干 瓜子 坚果 海苔', '75g 150g'],
  ['08', '瓶', '箱', 15, 4, '矿泉水 绿茶 橙汁 可乐 豆奶', '500ml 1.5L'],
  ['09', '件', '箱', 20, 12, '洗衣液 抽纸 牙膏 洗洁精', '标准装 家庭装'],
];

/** Thirteen digits, the last of which proves the others. */
export function ean13(number: number): string {
  const digits = `690${String(number).padStart(9, '0')}`;
  const sum = [...digits].reduce((total, digit, i) => total + Number(digit) * (i % 2 ? 3 : 1), 0);
  return digits + ((10 - (sum % 10)) % 10);
}

const WEIGHED = ['公斤'];
const random = seeded(20260101);
const cents = (price: number) => Math.round(price * 100) / 100;

export type SeedGoods = GoodsRecord & { itemCategoryCode: string; itemGrades?: GoodsGrade[] };

export const goods: SeedGoods[] = RANGES.flatMap(
  ([itemCategoryCode, itemUnit, transferUnit, rate, from, names, specs]) =>
    names
      .split(' ')
      .flatMap((name) =>
        specs.split(' ').map((itemSpec) => ({ itemCategoryCode, itemUnit, transferUnit, rate, from, name, itemSpec })),
      ),
).map(({ itemCategoryCode, itemUnit, transferUnit, rate, from, name, itemSpec }, i) => {
  const itemNum = 1001 + i;
  const itemRegularPrice = cents(from * (0.8 + random.next() * 0.6));
  const weighed = WEIGHED.includes(itemUnit);
  const lots = itemCategoryCode === '04' || itemCategoryCode === '0301';
  const itemCode = String(itemNum);
  return {
    itemNum,
    itemCode,
    itemName: `${name}${itemSpec}`,
    itemPinyin: `SP${itemCode}`,
    itemSpec,
    itemBarcode: weighed ? `22${itemCode}0` : ean13(itemNum),
    itemBarcodes: weighed ? `22${itemCode}0` : `${ean13(itemNum)},${ean13(itemNum + 50_000)}`,
    itemType: 1,
    itemCategoryCode,
    itemCategory: CATEGORIES.find(([code]) => code === itemCategoryCode)![1],
    itemCategoryName: CATEGORIES.find(([code]) => code === itemCategoryCode)![1],
    itemDepartment: itemCategoryCode < '05' ? '生鲜部' : '食百部',
    itemBrand: itemCategoryCode < '05' ? '' : random.pick(['晨光', '福满', '洁诺', '金穗']),
    itemCostMode: lots ? '手工指定' : '加权平均法',
    itemUnit,
    itemInventoryUnit: transferUnit,
    itemInventoryRate: rate,
    itemTransferUnit: transferUnit,
    itemTransferRate: rate,
    itemPurchaseUnit: transferUnit,
    itemPurchaseRate: rate,
    itemWholesaleUnit: transferUnit,
    itemWholesaleRate: rate,
    itemRegularPrice,
    itemLevel2Price: cents(itemRegularPrice * 0.95),
    itemLevel3Price: cents(itemRegularPrice * 0.92),
    itemLevel4Price: cents(itemRegularPrice * 0.9),
    itemBranchSalePrice: itemRegularPrice,
    itemTransferPrice: cents(itemRegularPrice * 0.75),
    itemBranchTransferPrice: cents(itemRegularPrice * 0.75),
    itemWholesalePrice: cents(itemRegularPrice * 0.8),
    itemPurchasePrice: cents(itemRegularPrice * 0.65),
    itemCostPrice: cents(itemRegularPrice * 0.66),
    itemInventoryCostPrice: cents(itemRegularPrice * 0.66),
    itemLatestInPrice: cents(itemRegularPrice * 0.65),
    itemWeightFlag: weighed,
    itemSaleCeaseFlag: i % 47 === 46,
    itemValidPeriod: itemCategoryCode < '05' ? 7 : 180,
    posImageDTOS: [],
  };
});

/** Apples come in grades with barcodes and prices of their own. */
for (const [i, apple] of goods.slice(0, 2).entries()) {
  apple.itemType = 10;
  apple.itemGrades = ['特级', '一级'].map((grade, g) => ({
    itemNum: apple.itemNum,
    itemGradeNum: (i + 1) * 10 + g,
    itemGradeName: `${apple.itemName}(${grade})`,
    itemGradeCode: `${apple.itemCode}${g + 1}`,
    itemGradeBarcode: ean13(90_000 + i * 10 + g),
    itemGradeSpec: apple.itemSpec,
    itemGradeUnit: apple.itemUnit,
    itemGradeRate: 1,
    itemGradeRegularPrice: cents(apple.itemRegularPrice! * (g ? 0.9 : 1.2)),
  }));
}

/** Stock by storehouse and goods, in base units. */
export const stock = new Map<string, number>(
  storehouses.flatMap(({ storehouseNum, branchNum }) =>
    goods.map(({ itemNum }) => [`${storehouseNum}/${itemNum}`, random.between(0, branchNum === 2 ? 800 : 60)] as const),
  ),
);

/** Goods that are managed by lots have three in each storehouse, the oldest used up. */
export const lots: (LotRecord & { storehouseNum: number })[] = storehouses.flatMap(({ storehouseNum }) =>
  goods
    .filter(({ itemCostMode }) => itemCostMode === '手工指定')
    .flatMap((item) =>
      [0, 1, 2].map((n) => ({
        storehouseNum,
        itemNum: item.itemNum,
        lotNumber: `2026120${n + 1}`,
        lotAmount: n ? 40 * n : 0,
        lotUseUnit: item.itemTransferUnit!,
        lotRate: item.itemTransferRate! + n / 2,
        lotCostPrice: cents(item.itemCostPrice! * (1 + n / 50)),
        lotTare: 0.5,
        lotProducingDate: `2026-12-0${n + 1} 06:00:00`,
      })),
    ),
);
