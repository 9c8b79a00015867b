import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';
import { type FlashSale, flashSale } from '#/trade/mall/activity/flashSale';
import { type LineParams, LineSettings } from '#/trade/mall/activity/LineSettings';

export type Params = LineParams<FlashSale>;

export const StackScreen = defineScreen<Params>({
  name: 'zorvane/zorvane-flashsale-promotion/good-settings',
  component: (screen: ScreenProps<Params>) => <LineSettings {...screen} kind={flashSale} />,
  options: { title: $t({ defaultMessage: '活动商品设置' }) },
});
