import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';
import { type LineParams, LineSettings } from '#/trade/mall/activity/LineSettings';
import { type MarkupPurchasePromotion, markupPurchase } from '#/trade/mall/activity/markupPurchase';

export type Params = LineParams<MarkupPurchasePromotion>;

export const StackScreen = defineScreen<Params>({
  name: 'zorvane/zorvane-markuppurchase-promotion/good-setting',
  component: (screen: ScreenProps<Params>) => <LineSettings {...screen} kind={markupPurchase} />,
  options: { title: $t({ defaultMessage: '活动商品设置' }) },
});
