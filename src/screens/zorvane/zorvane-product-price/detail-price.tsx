import { ScrollView } from 'react-native';
import { ConfirmFooter } from '#/components/button/ConfirmFooter';
import { FormFields } from '#/components/form/FormFields';
import type { FormRow } from '#/components/form/formRows';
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
import { lineChecks, withEmptyPrices } from '#/trade/mall/priceOrder/priceLine';
import { chosenKinds, type MallPriceLine, type PriceKind } from '#/trade/mall/priceOrder/priceOrder';

export interface Params {
  /** A line of the unfinished order, or a new one. */
  item: MallPriceLine;
}

/** Returns the text with the price in the library, as the shops of an order may have different ones. */
const priceBefore = (price: number | null | undefined): string | undefined =>
  typeof price === 'number' ? $t({ defaultMessage: '商品库为{price}' }, { price }) : undefined;

const amountOf = ({ variant_inventory }: MallPriceLine, shops: number): string => {
  if (variant_inventory) return $t({ defaultMessage: '由总库存控制' });
  return shops > 1 ? $t({ defaultMessage: '每个门店的数量' }) : $t({ defaultMessage: '请输入上架数量' });
};

const rowOf = (
  { field, title }: PriceKind,
  place: number,
  line: MallPriceLine,
  shops: number,
): FormRow<MallPriceLine> => {
  const { variant_inventory } = line;
  /** Only a price that was shown can be removed by emptying its field. */
  const isKnown = shops === 1 && !!field && line[`old_${field}`] !== undefined;
  return field
    ? {
        type: 'number',
        title,
        field,
        precision: 2,
        placeholder: priceBefore(line[`old_${field}`]),
        autoFocus: !place,
        required: field === 'std_price',
        emptyAs: field === 'std_price' ? 'nothing' : null,
        follow({ typed }, price) {
          const others = typed.filter((each) => each !== field);
          return price == null && !isKnown
            ? { [field]: undefined, typed: others }
            : { [field]: price, typed: [...others, field] };
        },
      }
    : {
        type: 'number',
        title,
        field: 'inventory_amount',
        precision: 0,
        autoFocus: !place,
        required: !variant_inventory,
        emptyAs: 'nothing',
        placeholder: amountOf(line, shops),
        locked: variant_inventory,
      };
};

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
        <FormFields
          draft={line}
          onChange={setLine}
          groups={[{ rows: chosenKinds(order).map((kind, place) => rowOf(kind, place, line, order.branches.length)) }]}
        />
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
