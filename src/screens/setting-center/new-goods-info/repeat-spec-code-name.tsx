import { FactReport } from '#/screens/setting-center/new-goods-info/FactReport';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';
import type { ItemSpec } from '#/trade/goods/company/companyGoods';

export interface Params {
  items?: Pick<ItemSpec, 'spec_num' | 'spec_name' | 'spec_code' | 'spec_pinyin'>[];
}

/** Shows the specs of a record with the same name or code. New ones have no number. */
const RepeatedSpecs = ({ navigation, route }: ScreenProps<Params>) => (
  <FactReport
    navigation={navigation}
    entries={(route.params?.items ?? []).map(({ spec_num, spec_name, spec_code, spec_pinyin }, at) => ({
      key: at,
      title: spec_name,
      facts: [
        [$t({ defaultMessage: '规格编码：' }), spec_num ?? ''],
        [$t({ defaultMessage: '规格代码：' }), spec_code ?? ''],
        [$t({ defaultMessage: '速记码：' }), spec_pinyin ?? ''],
      ],
    }))}
  />
);

export const StackScreen = defineScreen<Params>({
  name: 'setting-center/new-goods-info/repeat-spec-code-name',
  component: RepeatedSpecs,
  options: { title: $t({ defaultMessage: '重复商品规格信息' }) },
});
