import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';
import { type LineParams, LineSettings } from '#/trade/mall/activity/LineSettings';
import { type NewcomerPurchasePromotion, newcomerPurchase } from '#/trade/mall/activity/newcomerPurchase';

export type Params = LineParams<NewcomerPurchasePromotion>;

export const StackScreen = defineScreen<Params>({
  name: 'zorvane/zorvane-newcomerpurchase-promotion/good-setting',
  component: (screen: ScreenProps<Params>) => <LineSettings {...screen} kind={newcomerPurchase} />,
  options: { title: $t({ defaultMessage: '活动商品设置' }) },
});
