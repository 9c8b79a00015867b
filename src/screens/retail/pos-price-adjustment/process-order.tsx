import { SavedDocument } from '#/documents/SavedDocument';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';
import { PriceAdjustmentScreen } from '#/trade/till/priceAdjustment/PriceAdjustmentScreen';
import { tillPriceOpening } from '#/trade/till/priceAdjustment/priceAdjustmentKind';

export interface Params {
  /** The number of the adjustment. */
  id: string;
}

/** Shows a saved price adjustment. */
const SavedPrices = ({ navigation, route }: ScreenProps<Params>) => (
  <SavedDocument opening={() => tillPriceOpening(route.params.id)}>
    {(adjustment) => <PriceAdjustmentScreen navigation={navigation} adjustment={adjustment} />}
  </SavedDocument>
);

export const StackScreen = defineScreen<Params>({
  name: 'retail/pos-price-adjustment/process-order',
  component: SavedPrices,
  options: { title: $t({ defaultMessage: '商品调价' }) },
});
