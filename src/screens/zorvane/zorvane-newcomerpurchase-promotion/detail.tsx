import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';
import { ActivityEditor } from '#/trade/mall/activity/ActivityEditor';
import type { ActivityParams } from '#/trade/mall/activity/activityKind';
import { newcomerPurchase } from '#/trade/mall/activity/newcomerPurchase';
import { usualTabs } from '#/trade/mall/activity/usualTabs';

export type Params = ActivityParams;

const NewcomerEditor = (screen: ScreenProps<Params>) => (
  <ActivityEditor
    {...screen}
    kind={newcomerPurchase}
    tabs={(form) =>
      usualTabs(form, {
        more: 'zorvane/zorvane-newcomerpurchase-promotion/extra-setting',
        settings: 'zorvane/zorvane-newcomerpurchase-promotion/good-setting',
        priceName: $t({ defaultMessage: '新人价' }),
      })
    }
  />
);

export const StackScreen = defineScreen<Params>({
  name: 'zorvane/zorvane-newcomerpurchase-promotion/detail',
  component: NewcomerEditor,
  options: { title: $t({ defaultMessage: '新人购明细' }) },
});
