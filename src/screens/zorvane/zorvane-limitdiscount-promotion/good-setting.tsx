import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';
import { type LineParams, LineSettings } from '#/trade/mall/activity/LineSettings';
import { isRated, type LimitDiscountPromotion } from '#/trade/mall/activity/limitDiscount';
import { limitRows, priceRow, shownSalesRow, stockRow } from '#/trade/mall/activity/lineRows';

export type Params = LineParams<LimitDiscountPromotion>;

const GoodSetting = (screen: ScreenProps<Params>) => (
  <LineSettings
    {...screen}
    rows={(line, activity) => [
      !isRated(activity) && priceRow($t({ defaultMessage: '活动价' })),
      stockRow(line, activity),
      ...limitRows(activity.param.limit_mode),
      shownSalesRow(),
    ]}
  />
);

export const StackScreen = defineScreen<Params>({
  name: 'zorvane/zorvane-limitdiscount-promotion/good-setting',
  component: GoodSetting,
  options: () => ({ title: $t({ defaultMessage: '活动商品设置' }) }),
});
