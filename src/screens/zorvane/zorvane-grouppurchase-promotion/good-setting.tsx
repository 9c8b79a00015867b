import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';
import { isGiven } from '#/trade/mall/activity/activity';
import { activityIn, type PartParams } from '#/trade/mall/activity/editPart';
import { LineSettings } from '#/trade/mall/activity/LineSettings';
import {
  type GroupPurchase,
  type GroupPurchaseGoods,
  groupPurchase,
  withGoodsOf,
} from '#/trade/mall/group/groupPurchase';

export type Params = PartParams<GroupPurchase> & {
  /** Which of its lines. */
  productIndex: number;
  /** A line that isn't among them yet. */
  variantGood?: GroupPurchaseGoods;
  autoCreate?: boolean;
  /** The goods belong to this activity alone. */
  isSelfCreate?: boolean;
};

/** Goods of the library know all of this. */
const ownProblem = (line: GroupPurchaseGoods, { type }: GroupPurchase): string | undefined => {
  const needed: [boolean, string][] = [
    [!line.show_name, $t({ defaultMessage: '请输入商品名称' })],
    [!line.show_images?.length, $t({ defaultMessage: '请选择商品图片' })],
    [!isGiven(line.price), $t({ defaultMessage: '请输入拼团价' })],
    [!isGiven(line.max_amount), $t({ defaultMessage: '请输入活动库存' })],
    [!isGiven(line.group_count), $t({ defaultMessage: '请输入开团数量' })],
    [!isGiven(line.group_person_count), $t({ defaultMessage: '请输入每团人数' })],
    [type === 'SHARED' && !isGiven(line.buy_it_now_price), $t({ defaultMessage: '请输入单买价' })],
  ];
  return needed.find(([isMissing]) => isMissing)?.[1];
};

/** What one line of goods costs in a group, and how many groups there may be. */
function GoodSetting({ navigation, route }: ScreenProps<Params>) {
  const { productIndex: index, variantGood, autoCreate, isSelfCreate, ...params } = route.params;
  const activity = activityIn(route.params);
  const products = [...(activity.products ?? []), ...(autoCreate && variantGood ? [variantGood] : [])];
  return (
    <LineSettings
      navigation={navigation}
      route={{ ...route, params: { ...params, valueData: { ...activity, products }, index } }}
      kind={groupPurchase}
      isRenamed
      check={isSelfCreate ? ownProblem : undefined}
      follow={withGoodsOf}
    />
  );
}

export const StackScreen = defineScreen<Params>({
  name: 'zorvane/zorvane-grouppurchase-promotion/good-setting',
  component: GoodSetting,
  options: { title: $t({ defaultMessage: '活动商品设置' }) },
});
