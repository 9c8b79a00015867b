import { ActionFooter } from '#/components/button/ActionFooter';
import { HeaderClear } from '#/components/header/HeaderClear';
import { HeaderSearch } from '#/components/header/HeaderSearch';
import { GoodsEntry } from '#/documents/GoodsEntry';
import { ApplyGoodsRow } from '#/screens/vio/internal-apply/ApplyGoodsRow';
import { applyForOne } from '#/screens/vio/internal-apply/applyFor';
import { navigate } from '#/services/navigation/rootNavigation';
import { defineScreen } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';
import { useApplicationOrder, useTransferApplication } from '#/trade/transfer/application/applicationDocument';
import { applicationTotals } from '#/trade/transfer/application/applicationFacts';
import { applicationGoods } from '#/trade/transfer/application/innerOrderService';
import { internalApplySlice } from '#/trade/transfer/application/internalApply';

/** Chooses the goods of a shop's application. */
function ApplyGoods() {
  const application = useTransferApplication();
  const order = useApplicationOrder(application);
  const { getItems, getItemByScan } = applicationGoods(order);
  return (
    <GoodsEntry
      getItems={getItems}
      getItemByScan={getItemByScan}
      lines={[]}
      renderItem={(goods) => <ApplyGoodsRow application={application} goods={goods} />}
      onScan={(goods) => applyForOne(application, goods)}
      hearsFor={['vio/internal-apply/search', 'vio/internal-apply/order']}
      footer={
        <ActionFooter
          {...applicationTotals(order)}
          actions={[
            {
              text: $t({ defaultMessage: '清单' }),
              type: 'primary',
              onPress: () => navigate('vio/internal-apply/order', { doc: application.key }),
            },
          ]}
        />
      }
    />
  );
}

/** The menu of the goods. A new application can be cleared at once, a saved one line by line. */
function GoodsActions() {
  const application = useTransferApplication();
  const { innerOrderDetails } = useApplicationOrder(application);
  return (
    <>
      <HeaderClear
        amount={application.key ? 0 : innerOrderDetails.length}
        clear={() => application.dispatch(internalApplySlice.actions.clearItems())}
      />
      <HeaderSearch onPress={() => navigate('vio/internal-apply/search', { doc: application.key })} />
    </>
  );
}

export const StackScreen = defineScreen({
  name: 'vio/internal-apply/goods',
  component: ApplyGoods,
  options: { title: $t({ defaultMessage: '选择商品' }), headerRight: () => <GoodsActions /> },
});
