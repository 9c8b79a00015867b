import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';
import { ActivityEditor } from '#/trade/mall/activity/ActivityEditor';
import { newcomerPurchase } from '#/trade/mall/activity/newcomerPurchase';
import { usualTabs } from '#/trade/mall/activity/usualTabs';

export interface Params {
  /** Without an id a new one is made. */
  id?: number;
}

const NewcomerEditor = ({ navigation, route }: ScreenProps<Params>) => (
  <ActivityEditor
    navigation={navigation}
    kind={newcomerPurchase}
    id={route.params?.id}
    tabs={(form) =>
      usualTabs(form, {
        settings: 'zorvane/zorvane-newcomerpurchase-promotion/extra-setting',
        line: 'zorvane/zorvane-newcomerpurchase-promotion/good-setting',
        period: $t({ defaultMessage: '活动日期' }),
        priceName: $t({ defaultMessage: '新人价' }),
        nameOf: ({ product_name }) => product_name,
      })
    }
  />
);

export const StackScreen = defineScreen<Params>({
  name: 'zorvane/zorvane-newcomerpurchase-promotion/detail',
  component: NewcomerEditor,
  options: () => ({ title: $t({ defaultMessage: '新人购明细' }) }),
});
