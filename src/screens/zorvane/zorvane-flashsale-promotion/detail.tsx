import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';
import { ActivityEditor } from '#/trade/mall/activity/ActivityEditor';
import { flashSale } from '#/trade/mall/activity/flashSale';
import { usualTabs } from '#/trade/mall/activity/usualTabs';

export interface Params {
  /** Without an id a new one is made. */
  id?: number;
}

const FlashSaleEditor = ({ navigation, route }: ScreenProps<Params>) => (
  <ActivityEditor
    navigation={navigation}
    kind={flashSale}
    id={route.params?.id}
    tabs={(form) =>
      usualTabs(form, {
        settings: 'zorvane/zorvane-flashsale-promotion/settings',
        line: 'zorvane/zorvane-flashsale-promotion/good-settings',
        priceName: $t({ defaultMessage: '秒杀价' }),
      })
    }
  />
);

export const StackScreen = defineScreen<Params>({
  name: 'zorvane/zorvane-flashsale-promotion/detail',
  component: FlashSaleEditor,
  options: () => ({ title: $t({ defaultMessage: '活动明细' }) }),
});
