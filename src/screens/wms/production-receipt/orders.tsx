import { DocumentList } from '#/documents/DocumentList';
import { DocumentRow } from '#/documents/DocumentRow';
import { navigate } from '#/services/navigation/rootNavigation';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';
import {
  type MadeGoodsFilter,
  madeGoodsFilter,
  madeGoodsQuery,
  madeGoodsState,
} from '#/trade/production/receipt/madeGoodsList';
import { getProductionReceiptOrders, type ListedReceipt } from '#/trade/production/receipt/productionReceipt';

/** Shows waiting and completed receipts of finished goods. */
function ProductionReceipts({ navigation }: ScreenProps) {
  return (
    <DocumentList<ListedReceipt, MadeGoodsFilter>
      navigation={navigation}
      search={{ placeholder: $t({ defaultMessage: '输入生产入库单号查询' }), delay: 300 }}
      filter={madeGoodsFilter($t({ defaultMessage: '入库时间' }))}
      fetch={(query) => getProductionReceiptOrders(madeGoodsQuery(query))}
      keyExtractor={({ orderFid }) => orderFid}
      renderItem={(receipt) => (
        <DocumentRow
          number={receipt.orderFid}
          state={madeGoodsState(receipt.state)}
          onPress={() => navigate('wms/production-receipt/order', { id: receipt.orderFid })}
          facts={[
            [$t({ defaultMessage: '加工门店：' }), receipt.branchName],
            [$t({ defaultMessage: '制单时间：' }), receipt.createTime],
            !!receipt.auditTime && [$t({ defaultMessage: '审核时间：' }), receipt.auditTime],
          ]}
        />
      )}
    />
  );
}

export const StackScreen = defineScreen({
  name: 'wms/production-receipt/orders',
  component: ProductionReceipts,
  options: { title: $t({ defaultMessage: '生产入库单' }) },
});
