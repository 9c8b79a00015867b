import { ActionFooter } from '#/components/button/ActionFooter';
import { HeaderSearch } from '#/components/header/HeaderSearch';
import { GoodsEntry } from '#/documents/GoodsEntry';
import { openProcessLine } from '#/screens/vio/branch-process/openProcessLine';
import { ProcessGoodsRow } from '#/screens/vio/branch-process/ProcessGoodsRow';
import { shownTotals } from '#/services/documents/statistics';
import type { GoodsRecord } from '#/services/goods/records';
import { paging } from '#/services/http/paging';
import { navigate } from '#/services/navigation/rootNavigation';
import { defineScreen } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';
import { getProductionGoods, getScannedGoodsToProduce } from '#/trade/production/receipt/branchProcessService';
import { useProcess, useProcessOrder } from '#/trade/production/receipt/processDocument';

export type { DocumentParams as Params } from '#/services/navigation/routes';

function ProcessGoods() {
  const process = useProcess();
  const { branchNum, details } = useProcessOrder(process);
  const open = (goods: GoodsRecord) => openProcessLine(process, goods);
  return (
    <GoodsEntry
      getItems={(categoryCode, page, limit) => getProductionGoods({ categoryCode, branchNum, ...paging(page, limit) })}
      getItemByScan={(code) => getScannedGoodsToProduce(code, { branchNum })}
      lines={details}
      renderItem={(goods) => <ProcessGoodsRow goods={goods} onPress={open} />}
      onScan={open}
      takesFirst
      hearsFor={['vio/branch-process/search', 'vio/branch-process/detail', 'vio/branch-process/order']}
      footer={
        <ActionFooter
          {...shownTotals(details, true)}
          actions={[
            {
              text: $t({ defaultMessage: '清单' }),
              type: 'primary',
              onPress: () => navigate('vio/branch-process/order', { doc: process.key }),
            },
          ]}
        />
      }
    />
  );
}

function SearchGoods() {
  const { key: doc } = useProcess();
  return <HeaderSearch onPress={() => navigate('vio/branch-process/search', { doc })} />;
}

export const StackScreen = defineScreen({
  name: 'vio/branch-process/goods',
  component: ProcessGoods,
  options: { title: $t({ defaultMessage: '选择商品' }), headerRight: () => <SearchGoods /> },
});
