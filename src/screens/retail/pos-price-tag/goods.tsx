import { useDocumentState } from '#/documents/documentStore';
import { navigate } from '#/services/navigation/rootNavigation';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';
import { useShownGoods } from '#/trade/till/goodsSwitches';
import { openPriceTags } from '#/trade/till/priceTag/openPriceTags';
import { priceTagDraft } from '#/trade/till/priceTag/priceTagDraft';
import { priceTagGoods, priceTagSwitches } from '#/trade/till/priceTag/priceTagGoods';
import { TillGoodsEntry } from '#/trade/till/TillGoodsEntry';
import { TillGoodsRow } from '#/trade/till/TillGoodsRow';

/** Chooses goods for new price tags. */
function PriceTagGoods({ navigation }: ScreenProps) {
  const count = useDocumentState(priceTagDraft, ({ details }) => details.length);
  return (
    <TillGoodsEntry
      takesFirst
      navigation={navigation}
      switches={priceTagSwitches}
      query={useShownGoods(priceTagSwitches)}
      getItems={priceTagGoods.getItems}
      getItemByScan={priceTagGoods.getItemByScan}
      take={openPriceTags}
      renderItem={(goods) => <TillGoodsRow goods={goods} take={openPriceTags} />}
      hearsFor={[]}
      count={count}
      openSearch={() => navigate('retail/pos-price-tag/search')}
      openList={() => navigate('retail/pos-price-tag/order')}
    />
  );
}

export const StackScreen = defineScreen({
  name: 'retail/pos-price-tag/goods',
  component: PriceTagGoods,
  options: { title: $t({ defaultMessage: '价签申请' }) },
});
