import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';
import { type LineParams, LineSettings } from '#/trade/mall/activity/LineSettings';
import { limitRow, priceRow, shownSalesRow, stockRow } from '#/trade/mall/activity/lineRows';
import type { NewcomerPurchasePromotion } from '#/trade/mall/activity/newcomerPurchase';

export type Params = LineParams<NewcomerPurchasePromotion>;

const GoodSetting = (screen: ScreenProps<Params>) => (
  <LineSettings
    {...screen}
    rows={(line, activity) => [
      priceRow($t({ defaultMessage: '新人价' })),
      stockRow(line, activity),
      limitRow($t({ defaultMessage: '单笔限购' }), 'max_amount_per_order'),
      shownSalesRow(),
    ]}
  />
);

export const StackScreen = defineScreen<Params>({
  name: 'zorvane/zorvane-newcomerpurchase-promotion/good-setting',
  component: GoodSetting,
  options: () => ({ title: $t({ defaultMessage: '活动商品设置' }) }),
});
