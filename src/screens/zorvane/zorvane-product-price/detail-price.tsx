import { ScrollView } from 'react-native';
import { ConfirmFooter } from '#/components/button/ConfirmFooter';
import { FormFields } from '#/components/form/FormFields';
import { useWorkingCopy } from '#/components/form/useWorkingCopy';
import { GoodsView } from '#/components/goods/GoodsView';
import { Form } from '#/components/input/Form';
import { Modal } from '#/components/overlay/Modal';
import { draftOf } from '#/documents/documentStore';
import { passChecks } from '#/documents/passChecks';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { round } from '#/services/numbers/round';
import { $t } from '#/services/text/intl';
import { zorvaneProductPriceSlice } from '#/trade/mall/mallDrafts';
import { lineChecks, priceRows, withEmptyPrices } from '#/trade/mall/priceOrder/priceLine';
import type { MallPriceLine } from '#/trade/mall/priceOrder/priceOrder';

export interface Params {
  /** A line of the unfinished order, or a new one. */
  item: MallPriceLine;
}

/** Edits one line of the unfinished order, with the fields that the order changes. */
function PriceLineEditor({ navigation, route }: ScreenProps<Params>) {
  const draft = draftOf(zorvaneProductPriceSlice);
  const { order } = draft.get();
  const [line, setLine, handBack] = useWorkingCopy(navigation, {
    value: route.params.item,
    onChange: (held) => draft.dispatch(zorvaneProductPriceSlice.actions.setItem(withEmptyPrices(order, held))),
  });
  const { product_name, variant, weight, ratio, image } = line;
  const apply = async () => {
    const { next, says } = await passChecks(lineChecks(order), line, undefined);
    if (says) Modal.error(says);
    if (next === 'goOn') handBack();
  };
  return (
    <Form>
      <ScrollView keyboardShouldPersistTaps="handled">
        <GoodsView
          itemName={product_name}
          url={image?.url}
          itemSpec={variant ?? ''}
          extra={[
            $t({ defaultMessage: '重量（kg）：{weight}' }, { weight: round(weight ?? 0, 3) }),
            $t({ defaultMessage: '换算率：{ratio}' }, { ratio: ratio ?? '' }),
          ]}
        />
        <FormFields draft={line} onChange={setLine} groups={[{ rows: priceRows(order, line) }]} />
      </ScrollView>
      <ConfirmFooter onPress={() => void apply()}>{$t({ defaultMessage: '保存并应用' })}</ConfirmFooter>
    </Form>
  );
}

export const StackScreen = defineScreen<Params>({
  name: 'zorvane/zorvane-product-price/detail-price',
  component: PriceLineEditor,
  options: { title: $t({ defaultMessage: '商品明细' }) },
});
