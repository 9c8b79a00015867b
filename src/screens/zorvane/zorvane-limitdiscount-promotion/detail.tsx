import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';
import { ActivityEditor } from '#/trade/mall/activity/ActivityEditor';
import type { ActivityParams } from '#/trade/mall/activity/activityKind';
import { limitDiscount, paidPrice } from '#/trade/mall/activity/limitDiscount';
import { usualTabs } from '#/trade/mall/activity/usualTabs';

export type Params = ActivityParams;

const LimitDiscountEditor = (screen: ScreenProps<Params>) => (
  <ActivityEditor
    {...screen}
    kind={limitDiscount}
    tabs={(form) =>
      usualTabs(form, {
        more: 'zorvane/zorvane-limitdiscount-promotion/extra-setting',
        settings: 'zorvane/zorvane-limitdiscount-promotion/good-setting',
        priceName: $t({ defaultMessage: '活动价' }),
        priceOf: (line) => paidPrice(form.record, line),
      })
    }
  />
);

export const StackScreen = defineScreen<Params>({
  name: 'zorvane/zorvane-limitdiscount-promotion/detail',
  component: LimitDiscountEditor,
  options: { title: $t({ defaultMessage: '限时折扣明细' }) },
});
