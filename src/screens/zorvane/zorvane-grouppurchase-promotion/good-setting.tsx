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
  /** The index of the line. */
  productIndex: number;
  /** A new line. */
  variantGood?: GroupPurchaseGoods;
  autoCreate?: boolean;
  /** Whether the goods only exist in this activity. */
  isSelfCreate?: boolean;
};

/** Returns the text about the first missing field. Goods of the library have all of these fields. */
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

/** Edits the group price of a line, and the number of groups. */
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
