import { CameraScanner } from '#/components/media/CameraScanner';
import { GoodsSearch } from '#/documents/GoodsSearch';
import { openProcessLine } from '#/screens/vio/branch-process/openProcessLine';
import { ProcessGoodsRow } from '#/screens/vio/branch-process/ProcessGoodsRow';
import { paging } from '#/services/http/paging';
import { defineScreen } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';
import { getProductionGoods } from '#/trade/production/receipt/branchProcessService';
import { useProcess } from '#/trade/production/receipt/processDocument';

export type { DocumentParams as Params } from '#/services/navigation/routes';

function ProcessGoodsSearch() {
  const process = useProcess();
  const { branchNum } = process.get().order;
  return (
    <GoodsSearch
      limit={10}
      searchItems={(keywords, page, limit) => getProductionGoods({ keywords, branchNum, ...paging(page, limit) })}
      renderItem={(goods) => <ProcessGoodsRow goods={goods} onPress={(pressed) => openProcessLine(process, pressed)} />}
    />
  );
}

export const StackScreen = defineScreen({
  name: 'vio/branch-process/search',
  component: ProcessGoodsSearch,
  options: { title: $t({ defaultMessage: '搜索商品' }), headerRight: () => <CameraScanner /> },
});
