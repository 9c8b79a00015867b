import { FormSection } from '#/components/form/FormSection';
import type { FormGroup, FormRow } from '#/components/form/formRows';
import { useAppInfo } from '#/components/hooks/useAppInfo';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { may } from '#/services/rights/may';
import type { SessionState } from '#/services/session/session';
import { $t } from '#/services/text/intl';
import { boundProblem } from '#/trade/goods/record/goodsChecks';
import type { GoodsDraft } from '#/trade/goods/record/goodsDraft';

export interface Params {
  prices: GoodsDraft;
  onChange?: (prices: GoodsDraft) => void;
}

type Field = Extract<FormRow<GoodsDraft>, { type: 'number' }>['field'];

/** Returns the further prices of each kind, and the limits of the sale price. */
function groupsFor({ preferences }: Pick<SessionState, 'preferences'>): FormGroup<GoodsDraft>[] {
  const price = (title: string, field: Field, right: string, visible = true) =>
    ({ type: 'number', title, field, precision: 4, locked: !may(right), visible }) as FormRow<GoodsDraft>;
  const { level2Price, level3Price, level4Price } = preferences;
  const [retail, wholesale] = ['商品档案零售价编辑', '商品档案批发价编辑'];
  return [
    {
      rows: may('商品档案零售价查询')
        ? [
            price($t({ defaultMessage: '售价2' }), 'itemLevel2Price', retail, level2Price),
            price($t({ defaultMessage: '售价3' }), 'itemLevel3Price', retail, level3Price),
            price($t({ defaultMessage: '售价4' }), 'itemLevel4Price', retail, level4Price),
          ]
        : [],
    },
    {
      rows: may('商品档案批发价查询')
        ? [
            price($t({ defaultMessage: '批发价2' }), 'itemLevel2Wholesale', wholesale),
            price($t({ defaultMessage: '批发价3' }), 'itemLevel3Wholesale', wholesale),
            price($t({ defaultMessage: '批发价4' }), 'itemLevel4Wholesale', wholesale),
          ]
        : [],
    },
    {
      rows: may('商品档案零售价查询')
        ? [
            price($t({ defaultMessage: '最低售价' }), 'itemMinPrice', '最低价修改'),
            price($t({ defaultMessage: '最高售价' }), 'itemMaxPrice', '最高价修改'),
          ]
        : [],
    },
  ];
}

function OtherPrices({ navigation, route }: ScreenProps<Params>) {
  const { prices, onChange } = route.params;
  const session = useAppInfo(({ preferences }) => ({ preferences }));
  return (
    <FormSection
      navigation={navigation}
      value={prices}
      onChange={onChange}
      check={boundProblem}
      groups={() => groupsFor(session)}
    />
  );
}

export const StackScreen = defineScreen<Params>({
  name: 'vio/goods-info/other-prices',
  component: OtherPrices,
  options: { title: $t({ defaultMessage: '其他价格' }) },
});
