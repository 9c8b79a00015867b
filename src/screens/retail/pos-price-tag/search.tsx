import { CameraScanner } from '#/components/media/CameraScanner';
import { Scanner } from '#/devices/scanner/Scanner';
import { scanItem } from '#/devices/scanner/scanItem';
import { GoodsSearch } from '#/documents/GoodsSearch';
import { defineScreen } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';
import { openPriceTags } from '#/trade/till/priceTag/openPriceTags';
import { priceTagGoods } from '#/trade/till/priceTag/priceTagGoods';
import { TillGoodsRow } from '#/trade/till/TillGoodsRow';

const scan = (code: string) => scanItem(priceTagGoods.getItemByScan(code), (goods) => openPriceTags(goods, code), code);

/** Finds goods for new price tags by words. */
const PriceTagSearch = () => (
  <>
    <Scanner onSuccess={scan} />
    <GoodsSearch
      limit={10}
      searchItems={priceTagGoods.searchItems}
      renderItem={(goods) => <TillGoodsRow goods={goods} take={openPriceTags} />}
    />
  </>
);

export const StackScreen = defineScreen({
  name: 'retail/pos-price-tag/search',
  component: PriceTagSearch,
  options: { title: $t({ defaultMessage: '商品搜索' }), headerRight: () => <CameraScanner /> },
});
