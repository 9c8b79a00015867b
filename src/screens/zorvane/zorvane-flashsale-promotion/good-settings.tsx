import { type FormRow, picked } from '#/components/form/formRows';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';
import { hourNames, pickFlashHours } from '#/trade/mall/activity/flashHours';
import type { FlashGoods, FlashSale } from '#/trade/mall/activity/flashSale';
import { type LineParams, LineSettings } from '#/trade/mall/activity/LineSettings';
import { limitRows, priceRow, shownSalesRow, stockRow } from '#/trade/mall/activity/lineRows';

export type Params = LineParams<FlashSale>;

const hoursRow = ({ hour_discounts = [] }: FlashGoods): FormRow<FlashGoods> => ({
  type: 'choice',
  title: $t({ defaultMessage: '秒杀点' }),
  placeholder: $t({ defaultMessage: '请选择秒杀点' }),
  required: true,
  text: hourNames(hour_discounts),
  open: () => picked(pickFlashHours(hour_discounts), (_, chosen) => ({ hour_discounts: chosen })),
});

const GoodSettings = (screen: ScreenProps<Params>) => (
  <LineSettings
    {...screen}
    rows={(line, activity) => [
      priceRow($t({ defaultMessage: '秒杀价' })),
      stockRow(line, activity),
      hoursRow(line),
      ...limitRows(activity.limit_mode),
      shownSalesRow(),
    ]}
  />
);

export const StackScreen = defineScreen<Params>({
  name: 'zorvane/zorvane-flashsale-promotion/good-settings',
  component: GoodSettings,
  options: () => ({ title: $t({ defaultMessage: '活动商品设置' }) }),
});
