import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';
import { type LineParams, LineSettings } from '#/trade/mall/activity/LineSettings';
import { priceRow, shownSalesRow, stockRow } from '#/trade/mall/activity/lineRows';
import type { MarkupPurchasePromotion } from '#/trade/mall/activity/markupPurchase';

export type Params = LineParams<MarkupPurchasePromotion>;

const GoodSetting = (screen: ScreenProps<Params>) => (
  <LineSettings
    {...screen}
    rows={(line, activity) => [priceRow($t({ defaultMessage: '换购价' })), stockRow(line, activity), shownSalesRow()]}
  />
);

export const StackScreen = defineScreen<Params>({
  name: 'zorvane/zorvane-markuppurchase-promotion/good-setting',
  component: GoodSetting,
  options: () => ({ title: $t({ defaultMessage: '活动商品设置' }) }),
});
