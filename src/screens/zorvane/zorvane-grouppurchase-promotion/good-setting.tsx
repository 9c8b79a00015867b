import type { FormRow } from '#/components/form/formRows';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';
import { LineSettings } from '#/trade/mall/activity/LineSettings';
import { leastRow, limitRows, multipleRow, priceRow, shownSalesRow, stockRow } from '#/trade/mall/activity/lineRows';
import { type GroupPurchase, type GroupPurchaseGoods, isOwnGoods, withGoodsOf } from '#/trade/mall/group/groupPurchase';

export interface Params {
  valueData: GroupPurchase;
  onChange: (activity: GroupPurchase) => void;
  /** Which of its lines. */
  productIndex: number;
  /** A line that isn't among them yet. */
  variantGood?: GroupPurchaseGoods;
  autoCreate?: boolean;
  /** The goods belong to this activity alone. */
  isSelfCreate?: boolean;
  readOnly?: boolean;
}

const countRow = (title: string, field: 'group_count' | 'group_person_count'): FormRow<GroupPurchaseGoods> => ({
  type: 'number',
  title,
  field,
  required: true,
  precision: 0,
  emptyAs: null,
});

const rowsOf = (line: GroupPurchaseGoods, activity: GroupPurchase): (FormRow<GroupPurchaseGoods> | false)[] => [
  priceRow($t({ defaultMessage: '拼团价' }), isOwnGoods(line) ? null : undefined),
  {
    type: 'number',
    title: $t({ defaultMessage: '单买价' }),
    field: 'buy_it_now_price',
    required: activity.type === 'SHARED',
    precision: 2,
    emptyAs: null,
  },
  stockRow(line, activity, isOwnGoods(line) ? null : undefined),
  countRow($t({ defaultMessage: '开团数量' }), 'group_count'),
  countRow($t({ defaultMessage: '每团人数' }), 'group_person_count'),
  activity.type !== 'SHARED' && {
    type: 'number',
    title: $t({ defaultMessage: '虚拟开团数' }),
    field: 'virtual_group_count',
    precision: 0,
  },
  ...limitRows(activity.limit_mode),
  leastRow(line),
  multipleRow(),
  shownSalesRow(),
];

/** Goods of the library know all of this. */
const ownProblem = (line: GroupPurchaseGoods, { type }: GroupPurchase): string | undefined => {
  const needed: [boolean, string][] = [
    [!line.show_name, $t({ defaultMessage: '请输入商品名称' })],
    [!line.show_images?.length, $t({ defaultMessage: '请选择商品图片' })],
    [line.price === null, $t({ defaultMessage: '请输入拼团价' })],
    [line.max_amount === null, $t({ defaultMessage: '请输入活动库存' })],
    [line.group_count === null, $t({ defaultMessage: '请输入开团数量' })],
    [line.group_person_count === null, $t({ defaultMessage: '请输入每团人数' })],
    [type === 'SHARED' && line.buy_it_now_price === null, $t({ defaultMessage: '请输入单买价' })],
  ];
  return needed.find(([isMissing]) => isMissing)?.[1];
};

/** What one line of goods costs in a group, and how many groups there may be. */
function GoodSetting({ navigation, route }: ScreenProps<Params>) {
  const { valueData, productIndex: index, variantGood, autoCreate, isSelfCreate, readOnly, onChange } = route.params;
  const { products = [] } = valueData;
  const activity = autoCreate && variantGood ? { ...valueData, products: [...products, variantGood] } : valueData;
  return (
    <LineSettings<GroupPurchase>
      navigation={navigation}
      route={{ ...route, params: { valueData: activity, index, readOnly, onChange } }}
      isRenamed
      rows={rowsOf}
      check={isSelfCreate ? ownProblem : undefined}
      follow={withGoodsOf}
    />
  );
}

export const StackScreen = defineScreen<Params>({
  name: 'zorvane/zorvane-grouppurchase-promotion/good-setting',
  component: GoodSetting,
  options: () => ({ title: $t({ defaultMessage: '活动商品设置' }) }),
});
