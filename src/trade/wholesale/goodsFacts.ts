import { quantityIn } from '#/services/documents/quantityText';
import { readLayout } from '#/services/goods/goodsLayouts';
import { quotient, round } from '#/services/numbers/round';
import { unitPriceText } from '#/services/numbers/unitPriceText';
import { WHOLESALE_USER } from '#/services/platform/appConstants';
import { may } from '#/services/rights/may';
import type { FieldLayout } from '#/services/session/preferences';
import type { Setting } from '#/services/session/setting';
import type { User } from '#/services/session/user';
import { $t } from '#/services/text/intl';
import { itemTypes } from '#/services/text/sharedEnums';
import type { WholesaleGoods, WholesaleLine } from '#/trade/wholesale/wholesaleLines';
import { ignoresStock } from '#/trade/wholesale/wholesaleQuantityRules';

/** Kinds of goods by code, as the wholesale service names them. */
const whsItemTypes = (): Record<number, string> => ({
  ...itemTypes(),
  1: $t({ defaultMessage: '标准' }),
  2: $t({ defaultMessage: '含多特性' }),
  3: $t({ defaultMessage: '标识码' }),
  7: $t({ defaultMessage: '制单拆分' }),
  11: $t({ defaultMessage: '原料商品' }),
});

interface Context {
  goods: WholesaleGoods;
  line: Pick<WholesaleLine, 'itemUseRate' | 'itemUseUnit'>;
  setting: Setting;
  user: User;
  /** Whether `goods` has the stock of a storehouse instead of the centre's. */
  inStorehouse?: boolean;
}

/** Returns the stock in the unit of the line. Some clients only see whether there is any. */
export function wholesaleStockText({ goods, line, user }: Context): string {
  const stock = round(quotient(goods.itemInventoryQty ?? 0, line.itemUseRate || 1), 3, 'halfUp');
  if (!user.clientOrderCenterInvenoryShowQty) return quantityIn(stock, line.itemUseUnit);
  return stock > 0 ? $t({ defaultMessage: '有货' }) : $t({ defaultMessage: '无货' });
}

const wholesalePrice = ({ goods }: Context): string =>
  may('订货价查询') ? unitPriceText(goods.itemWholesalePrice) : '***';

/** The texts that a card can show about its goods, in this order. A fact that doesn't apply returns no text. */
const facts = (): Record<string, (context: Context) => string | false> => ({
  itemBarcode: ({ goods }) => $t({ defaultMessage: '条码：{barcode}' }, { barcode: goods.itemBarcode ?? '' }),
  itemSpec: ({ goods }) => $t({ defaultMessage: '规格：{itemSpec}' }, { itemSpec: goods.itemSpec ?? '' }),
  itemInventoryQty(context) {
    const { user, setting } = context;
    if (ignoresStock(setting, user) || !may('库存查询')) return false;
    const stock = wholesaleStockText(context);
    return user.userType === WHOLESALE_USER || context.inStorehouse
      ? $t({ defaultMessage: '库存：{stock}' }, { stock })
      : $t({ defaultMessage: '中心库存：{stock}' }, { stock });
  },
  itemValidPeriod: ({ goods }) => $t({ defaultMessage: '保质期：{days}' }, { days: goods.itemValidPeriod ?? '' }),
  itemWholesalePrice: (context) =>
    $t({ defaultMessage: '批发价：¥{price}/{unit}' }, { price: wholesalePrice(context), unit: context.goods.itemUnit }),
  posItemRegularPrice: ({ goods }) =>
    $t(
      { defaultMessage: '建议零售价：¥{price}/{unit}' },
      { price: unitPriceText(goods.posItemRegularPrice || goods.itemRegularPrice || undefined), unit: goods.itemUnit },
    ),
  itemCategory: ({ goods }) => $t({ defaultMessage: '当前类别：{category}' }, { category: goods.itemCategory ?? '' }),
  itemCode: ({ goods }) => $t({ defaultMessage: '商品代码：{code}' }, { code: goods.itemCode ?? '' }),
  itemType: ({ goods }) =>
    $t({ defaultMessage: '商品类型：{type}' }, { type: whsItemTypes()[goods.itemType as number] ?? '' }),
  itemDepartment: ({ goods }) =>
    $t({ defaultMessage: '部门：{department}' }, { department: goods.itemDepartment ?? '' }),
  itemPlace: ({ goods }) => $t({ defaultMessage: '产地：{place}' }, { place: goods.itemPlace ?? '' }),
  ...Object.fromEntries(([1, 2, 3, 4, 5, 6] as const).map((number) => [`itemExtend${number}Name`, extension(number)])),
  itemProductingDate: ({ goods, setting }) =>
    setting.wholesaleBookShowProductingDate &&
    $t({ defaultMessage: '生产日期：{date}' }, { date: goods.itemProductingDate ?? '' }),
});

const extension =
  (number: 1 | 2 | 3 | 4 | 5 | 6) =>
  ({ goods: { posItemMatrix: matrix } }: Context): string | false =>
    !!matrix &&
    $t(
      { defaultMessage: '{label}：{value}' },
      { label: matrix[`itemExtendName${number}`] ?? '', value: matrix[`itemExtend${number}`] ?? '' },
    );

/** Returns the facts that the user has chosen for lists. Staff always see the stock. */
export function wholesaleGoodsFacts(context: Context, layout: FieldLayout | undefined): string[] {
  const shown = new Set([...readLayout(layout)].map(([field]) => field as string));
  if (context.user.userType !== WHOLESALE_USER) shown.add('itemInventoryQty');
  // Staff choose the retail price under another name, which it has in all their lists.
  if (shown.has('itemRegularPrice')) shown.add('posItemRegularPrice');
  return Object.entries(facts()).flatMap(([field, write]) => (shown.has(field) ? write(context) || [] : []));
}
