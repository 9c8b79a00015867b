import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';
import { type LineParams, LineSettings } from '#/trade/mall/activity/LineSettings';
import { type LimitDiscountPromotion, limitDiscount } from '#/trade/mall/activity/limitDiscount';

export type Params = LineParams<LimitDiscountPromotion>;

export const StackScreen = defineScreen<Params>({
  name: 'zorvane/zorvane-limitdiscount-promotion/good-setting',
  component: (screen: ScreenProps<Params>) => <LineSettings {...screen} kind={limitDiscount} />,
  options: { title: $t({ defaultMessage: '活动商品设置' }) },
});
