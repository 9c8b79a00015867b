import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';
import { ActivityEditor } from '#/trade/mall/activity/ActivityEditor';
import type { ActivityParams } from '#/trade/mall/activity/activityKind';
import { flashSale } from '#/trade/mall/activity/flashSale';
import { usualTabs } from '#/trade/mall/activity/usualTabs';

export type Params = ActivityParams;

const FlashSaleEditor = (screen: ScreenProps<Params>) => (
  <ActivityEditor
    {...screen}
    kind={flashSale}
    tabs={(form) =>
      usualTabs(form, {
        more: 'zorvane/zorvane-flashsale-promotion/settings',
        settings: 'zorvane/zorvane-flashsale-promotion/good-settings',
        priceName: $t({ defaultMessage: '秒杀价' }),
      })
    }
  />
);

export const StackScreen = defineScreen<Params>({
  name: 'zorvane/zorvane-flashsale-promotion/detail',
  component: FlashSaleEditor,
  options: { title: $t({ defaultMessage: '活动明细' }) },
});
