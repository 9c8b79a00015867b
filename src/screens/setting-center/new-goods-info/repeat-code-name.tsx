import { FactReport } from '#/screens/setting-center/new-goods-info/FactReport';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';
import type { CompanyProductRow } from '#/trade/goods/company/newGoodsInfoService';

export interface Params {
  items?: Pick<CompanyProductRow, 'item_num' | 'item_name' | 'item_code' | 'bar_code'>[];
}

/** Shows the goods that already have the name or the code of a record. */
const RepeatedGoods = ({ navigation, route }: ScreenProps<Params>) => (
  <FactReport
    navigation={navigation}
    entries={(route.params?.items ?? []).map(({ item_num, item_name, item_code, bar_code }) => ({
      key: item_num,
      title: item_name,
      facts: [
        [$t({ defaultMessage: '商品编码：' }), item_num],
        [$t({ defaultMessage: '商品代码：' }), item_code ?? ''],
        [$t({ defaultMessage: '商品条码：' }), bar_code ?? ''],
      ],
    }))}
  />
);

export const StackScreen = defineScreen<Params>({
  name: 'setting-center/new-goods-info/repeat-code-name',
  component: RepeatedGoods,
  options: { title: $t({ defaultMessage: '重复商品信息' }) },
});
