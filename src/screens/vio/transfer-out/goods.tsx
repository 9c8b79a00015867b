import { ActionFooter } from '#/components/button/ActionFooter';
import { HeaderSearch } from '#/components/header/HeaderSearch';
import { GoodsEntry } from '#/documents/GoodsEntry';
import { openLine } from '#/documents/openLine';
import { layoutQuery } from '#/screens/vio/transfer-out/layoutQuery';
import { TransferGoodsRow } from '#/screens/vio/transfer-out/TransferGoodsRow';
import { shownTotals } from '#/services/documents/statistics';
import type { GoodsRecord } from '#/services/goods/records';
import { navigate } from '#/services/navigation/rootNavigation';
import { defineScreen } from '#/services/navigation/screenDefinition';
import { may } from '#/services/rights/may';
import { $t } from '#/services/text/intl';
import { priceAuthority, useTransfer, useTransferOrder } from '#/trade/transfer/out/transferDocument';
import { transferGoods } from '#/trade/transfer/out/transferOutService';

export type { DocumentParams as Params } from '#/services/navigation/routes';

function TransferGoods() {
  const transfer = useTransfer();
  const { key: doc } = transfer;
  const order = useTransferOrder(transfer);
  const { getItems, getItemByScan } = transferGoods(order);

  /** A saved order has a screen of its own. */
  const openOrder = () =>
    doc ? navigate('vio/transfer-out-orders/order', { id: doc }) : navigate('vio/transfer-out/order');

  return (
    <GoodsEntry
      getItems={getItems}
      getItemByScan={(code) => getItemByScan(code, { queryTransferPrice: true, storehouseNum: order.storehouseNum })}
      query={layoutQuery()}
      lines={order.details}
      renderItem={(goods) => <TransferGoodsRow transfer={transfer} goods={goods} />}
      onScan={(goods: GoodsRecord) => openLine('vio/transfer-out/detail', { goods, doc })}
      hearsFor={['vio/transfer-out/search', 'vio/transfer-out/detail', 'vio/transfer-out/order']}
      footer={
        <ActionFooter
          {...shownTotals(order.details, may(priceAuthority(order)))}
          actions={[{ text: $t({ defaultMessage: '清单' }), type: 'primary', onPress: openOrder }]}
        />
      }
    />
  );
}

function SearchGoods() {
  const { key: doc } = useTransfer();
  return <HeaderSearch onPress={() => navigate('vio/transfer-out/search', { doc })} />;
}

export const StackScreen = defineScreen({
  name: 'vio/transfer-out/goods',
  component: TransferGoods,
  options: {
    title: $t({ defaultMessage: '选择商品' }),
    headerRight: () => <SearchGoods />,
  },
});
