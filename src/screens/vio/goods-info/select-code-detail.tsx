import { FormPage } from '#/components/form/FormPage';
import { shownRow } from '#/components/form/shownRow';
import type { GoodsInfoItem } from '#/services/goods/goodsInfo';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';
import { yesOrNo } from '#/services/text/yesOrNo';

export interface Params {
  /** In the form of the back office: the first barcode is the main one. */
  item: Pick<GoodsInfoItem, 'itemBars' | 'itemEnableBarRate'>;
}

/** Shows the further barcodes of a product. */
function Barcodes({ route }: ScreenProps<Params>) {
  const { itemBars = [], itemEnableBarRate } = route.params?.item ?? {};
  const [, ...further] = itemBars;
  const groups = further.map(({ itemBarCode, itemBarUnit, itemBarRate = 1 }) => ({
    rows: [
      shownRow($t({ defaultMessage: '条码' }), itemBarCode),
      itemEnableBarRate && shownRow($t({ defaultMessage: '单位' }), itemBarUnit),
      shownRow($t({ defaultMessage: '换算率' }), itemBarRate),
    ],
  }));
  const rates = shownRow($t({ defaultMessage: '启用条码换算率' }), yesOrNo(itemEnableBarRate));
  return <FormPage readOnly draft={{}} onChange={() => {}} groups={[{ rows: [rates] }, ...groups]} />;
}

export const StackScreen = defineScreen<Params>({
  name: 'vio/goods-info/select-code-detail',
  component: Barcodes,
  options: { title: $t({ defaultMessage: '一品多码' }) },
});
