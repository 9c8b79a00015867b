import { FactReport } from '#/screens/setting-center/new-goods-info/FactReport';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';

export interface Params {
  items?: {
    branch_num: number;
    name?: string;
    store_matrix_max_price?: number;
    store_matrix_min_price?: number;
  }[];
}

/** Shows shops with their lowest and highest sale prices. */
const ShopBounds = ({ navigation, route }: ScreenProps<Params>) => (
  <FactReport
    navigation={navigation}
    entries={(route.params?.items ?? []).map((shop) => ({
      key: shop.branch_num,
      title: $t({ defaultMessage: '门店：{number}|{name}' }, { number: shop.branch_num ?? '', name: shop.name ?? '' }),
      facts: [
        shop.store_matrix_max_price && [$t({ defaultMessage: '门店最高售价：' }), shop.store_matrix_max_price],
        shop.store_matrix_min_price && [$t({ defaultMessage: '门店最低售价：' }), shop.store_matrix_min_price],
      ].filter((fact): fact is [string, number] => !!fact),
    }))}
  />
);

export const StackScreen = defineScreen<Params>({
  name: 'setting-center/new-goods-info/highest-lowest-price-valid-content',
  component: ShopBounds,
  options: { title: $t({ defaultMessage: '门店售价' }) },
});
