import { ActionFooter } from '#/components/button/ActionFooter';
import { SwipeRow } from '#/components/list/SwipeRow';
import { DocumentScreen } from '#/documents/DocumentScreen';
import { draftOf, useDocumentState } from '#/documents/documentStore';
import { InfoCard } from '#/documents/InfoCard';
import { useDocumentSubmit } from '#/documents/useDocumentSubmit';
import { navigate } from '#/services/navigation/rootNavigation';
import { defineScreen } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';
import { zorvaneProductPriceSlice } from '#/trade/mall/mallDrafts';
import { PriceOrderLine } from '#/trade/mall/priceOrder/PriceOrderLine';
import { priceOrderKind } from '#/trade/mall/priceOrder/priceOrderKind';
import { findPriceLines, priceOrderFacts } from '#/trade/mall/priceOrder/priceOrderView';

function UnfinishedPriceOrder() {
  const draft = draftOf(zorvaneProductPriceSlice);
  const order = useDocumentState(draft, (state) => state.order);
  const submit = useDocumentSubmit(priceOrderKind, draft, ({ clear }) => {
    navigate('zorvane/zorvane-product-price/result', { type: 'success', title: $t({ defaultMessage: '保存成功' }) });
    clear();
  });
  return (
    <DocumentScreen
      lines={order.details}
      find={findPriceLines}
      placeholder={$t({ defaultMessage: '输入规格条码/代码/名称搜索' })}
      extraData={order}
      keyExtractor={({ variant_id }) => String(variant_id)}
      head={
        <InfoCard
          facts={priceOrderFacts(
            order,
            order.branches.map(({ label }) => label),
          )}
        />
      }
      renderLine={(line) => (
        <SwipeRow onRemove={() => draft.dispatch(zorvaneProductPriceSlice.actions.removeOrderItem(line))}>
          <PriceOrderLine
            line={line}
            order={order}
            onPress={() => navigate('zorvane/zorvane-product-price/detail-price', { item: line })}
          />
        </SwipeRow>
      )}
      footer={
        <ActionFooter
          left={$t({ defaultMessage: '品项：{count}' }, { count: order.details.length })}
          actions={[
            {
              text: $t({ defaultMessage: '保存' }),
              type: 'warning',
              disabled: !order.details.length,
              onPress: () => void submit({ audit: false }),
            },
          ]}
        />
      }
    />
  );
}

export const StackScreen = defineScreen({
  name: 'zorvane/zorvane-product-price/detail',
  component: UnfinishedPriceOrder,
  options: { title: $t({ defaultMessage: '商城商品调价' }) },
});
