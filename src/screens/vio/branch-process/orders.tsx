import { ConfirmFooter } from '#/components/button/ConfirmFooter';
import { DocumentList } from '#/documents/DocumentList';
import { DocumentRow } from '#/documents/DocumentRow';
import { UnfinishedCard } from '#/documents/UnfinishedCard';
import { useOpenDocument } from '#/documents/useOpenDocument';
import { navigate } from '#/services/navigation/rootNavigation';
import { THE_DRAFT } from '#/services/navigation/routes';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { useMay } from '#/services/rights/may';
import { $t } from '#/services/text/intl';
import { branchProcessSlice } from '#/trade/production/receipt/branchProcess';
import {
  getBranchProcessOrders,
  type ListedProcess,
  PROCESS_EDIT,
} from '#/trade/production/receipt/branchProcessService';
import {
  type MadeGoodsFilter,
  madeGoodsFilter,
  madeGoodsQuery,
  madeGoodsState,
} from '#/trade/production/receipt/madeGoodsList';
import { processOpening } from '#/trade/production/receipt/processDocument';

/** Shows the documents about goods that branches have made. */
function Processes({ navigation }: ScreenProps) {
  const mayEdit = useMay(PROCESS_EDIT);
  const open = useOpenDocument({
    opening: processOpening,
    show: ({ key: doc }) => navigate('vio/branch-process/order', { doc }),
  });
  return (
    <DocumentList<ListedProcess, MadeGoodsFilter>
      navigation={navigation}
      search={{ placeholder: $t({ defaultMessage: '输入单据号查询' }), delay: 300 }}
      filter={madeGoodsFilter($t({ defaultMessage: '制单日期' }))}
      bar={<UnfinishedCard slice={branchProcessSlice} goOn={() => navigate('vio/branch-process/goods', THE_DRAFT)} />}
      fetch={(query) => getBranchProcessOrders(madeGoodsQuery(query))}
      keyExtractor={({ orderFid }) => orderFid}
      renderItem={(order) => (
        <DocumentRow
          number={order.orderFid}
          state={madeGoodsState(order.state)}
          onPress={() => open(order)}
          facts={[
            [$t({ defaultMessage: '加工门店：' }), order.branchName],
            [$t({ defaultMessage: '制单人：' }), order.creator],
            [$t({ defaultMessage: '制单时间：' }), order.createTime],
          ]}
        />
      )}
      footer={
        mayEdit && (
          <ConfirmFooter onPress={() => navigate('vio/branch-process/preselect')}>
            {$t({ defaultMessage: '新增加工入库' })}
          </ConfirmFooter>
        )
      }
    />
  );
}

export const StackScreen = defineScreen({
  name: 'vio/branch-process/orders',
  component: Processes,
  options: { title: $t({ defaultMessage: '门店加工' }) },
});
