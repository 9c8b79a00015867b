import { HeaderClear } from '#/components/header/HeaderClear';
import { draftOf } from '#/documents/documentStore';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';
import { PriceAdjustmentScreen } from '#/trade/till/priceAdjustment/PriceAdjustmentScreen';
import { posPriceAdjustmentSlice } from '#/trade/till/priceAdjustment/priceAdjustment';
import { clearPriceLines, useTillPriceOrder } from '#/trade/till/priceAdjustment/priceAdjustmentKind';

/** Edits a price adjustment before its first save. */
const NewPrices = ({ navigation }: ScreenProps) => (
  <PriceAdjustmentScreen navigation={navigation} adjustment={draftOf(posPriceAdjustmentSlice)} />
);

function Clear() {
  const draft = draftOf(posPriceAdjustmentSlice);
  return <HeaderClear amount={useTillPriceOrder(draft).details.length} clear={() => clearPriceLines(draft)} />;
}

export const StackScreen = defineScreen({
  name: 'retail/pos-price-adjustment/order',
  component: NewPrices,
  options: { title: $t({ defaultMessage: '清单' }), headerRight: () => <Clear /> },
});
