import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';
import { ActivityEditor } from '#/trade/mall/activity/ActivityEditor';
import type { ActivityGoods } from '#/trade/mall/activity/activity';
import { limitDiscount } from '#/trade/mall/activity/limitDiscount';
import { usualTabs } from '#/trade/mall/activity/usualTabs';

export interface Params {
  /** Without an id a new one is made. */
  id?: number;
}

/** Variants without a picture show that of their goods, also to buyers. */
const withPicture = (line: ActivityGoods): ActivityGoods => ({
  ...line,
  image_url: line.image_url || line.images?.[0]?.url,
});

const LimitDiscountEditor = ({ navigation, route }: ScreenProps<Params>) => (
  <ActivityEditor
    navigation={navigation}
    kind={limitDiscount}
    id={route.params?.id}
    tabs={(form) =>
      usualTabs(form, {
        settings: 'zorvane/zorvane-limitdiscount-promotion/extra-setting',
        line: 'zorvane/zorvane-limitdiscount-promotion/good-setting',
        priceName: $t({ defaultMessage: '活动价' }),
        fresh: withPicture,
      })
    }
  />
);

export const StackScreen = defineScreen<Params>({
  name: 'zorvane/zorvane-limitdiscount-promotion/detail',
  component: LimitDiscountEditor,
  options: () => ({ title: $t({ defaultMessage: '限时折扣明细' }) }),
});
