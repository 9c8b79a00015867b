import { CameraScanner } from '#/components/media/CameraScanner';
import { GoodsSearch } from '#/documents/GoodsSearch';
import { ApplyGoodsRow } from '#/screens/vio/internal-apply/ApplyGoodsRow';
import { defineScreen } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';
import { useTransferApplication } from '#/trade/transfer/application/applicationDocument';
import { applicationGoods } from '#/trade/transfer/application/innerOrderService';

export type { DocumentParams as Params } from '#/services/navigation/routes';

function ApplyGoodsSearch() {
  const application = useTransferApplication();
  return (
    <GoodsSearch
      searchItems={applicationGoods(application.get().order).searchItems}
      renderItem={(goods) => <ApplyGoodsRow application={application} goods={goods} />}
    />
  );
}

export const StackScreen = defineScreen({
  name: 'vio/internal-apply/search',
  component: ApplyGoodsSearch,
  options: { title: $t({ defaultMessage: '搜索商品' }), headerRight: () => <CameraScanner /> },
});
