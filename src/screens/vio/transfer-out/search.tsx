import { CameraScanner } from '#/components/CameraScanner';
import { GoodsSearch } from '#/documents/GoodsSearch';
import { layoutQuery } from '#/screens/vio/transfer-out/layoutQuery';
import { TransferGoodsRow } from '#/screens/vio/transfer-out/TransferGoodsRow';
import { $t } from '#/services/intl';
import { defineScreen } from '#/services/screenDefinition';
import { searchItems } from '#/store/transferOut/transferOutService';

const TransferGoodsSearch = () => (
  <GoodsSearch
    searchItems={searchItems}
    query={layoutQuery()}
    renderItem={(goods) => <TransferGoodsRow goods={goods} />}
  />
);

export const StackScreen = defineScreen({
  name: 'vio/transfer-out/search',
  component: TransferGoodsSearch,
  options: { title: $t({ defaultMessage: '搜索商品' }), headerRight: () => <CameraScanner /> },
});
