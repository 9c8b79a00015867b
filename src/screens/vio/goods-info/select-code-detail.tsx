import { ScrollView } from 'react-native';
import { FormFields } from '#/components/form/FormFields';
import { Page } from '#/components/page/Page';
import type { GoodsInfoItem } from '#/services/goods/goodsInfo';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';
import { yesOrNo } from '#/services/text/yesOrNo';

export interface Params {
  /** As the back office returns it: the first of its barcodes is the goods' own. */
  item: Pick<GoodsInfoItem, 'itemBars' | 'itemEnableBarRate'>;
}

/** The further barcodes of a product, to be read. */
function Barcodes({ route }: ScreenProps<Params>) {
  const { itemBars = [], itemEnableBarRate } = route.params?.item ?? {};
  const [, ...further] = itemBars;
  const groups = further.map(({ itemBarCode, itemBarUnit, itemBarRate = 1 }) => ({
    rows: [
      fact($t({ defaultMessage: '条码' }), itemBarCode),
      itemEnableBarRate && fact($t({ defaultMessage: '单位' }), itemBarUnit),
      fact($t({ defaultMessage: '换算率' }), String(itemBarRate)),
    ],
  }));
  const rates = fact($t({ defaultMessage: '启用条码换算率' }), yesOrNo(itemEnableBarRate));
  return (
    <Page>
      <ScrollView>
        <FormFields readOnly draft={{}} onChange={() => {}} groups={[{ rows: [rates] }, ...groups]} />
      </ScrollView>
    </Page>
  );
}

const fact = (title: string, value: string | undefined) =>
  ({ type: 'text', title, value, follow: () => ({}) }) as const;

export const StackScreen = defineScreen<Params>({
  name: 'vio/goods-info/select-code-detail',
  component: Barcodes,
  options: { title: $t({ defaultMessage: '一品多码' }) },
});
