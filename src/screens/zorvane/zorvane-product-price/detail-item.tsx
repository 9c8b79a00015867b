import { ActionFooter } from '#/components/button/ActionFooter';
import { useHeaderActions } from '#/components/header/useHeaderActions';
import { useLoad } from '#/components/hooks/useLoad';
import { Loaded } from '#/components/page/Loaded';
import { DocumentScreen } from '#/documents/DocumentScreen';
import { InfoCard } from '#/documents/InfoCard';
import { useSteps } from '#/documents/steps';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';
import { PriceOrderLine } from '#/trade/mall/priceOrder/PriceOrderLine';
import { getPriceDetail } from '#/trade/mall/priceOrder/priceOrderService';
import { findPriceLines, priceOrderFacts } from '#/trade/mall/priceOrder/priceOrderView';
import { stopOpened } from '#/trade/mall/priceOrder/stopPriceOrder';

export interface Params {
  item: { id: string };
}

/** Shows a saved price order. It can be cancelled until it takes effect, but not changed. */
function SavedPriceOrder({ navigation, route }: ScreenProps<Params>) {
  const { id } = route.params.item;
  const found = useLoad(() => getPriceDetail(id), [id]);
  const take = useSteps(() => void found.reload());
  const order = found.data;
  const stop = stopOpened();
  useHeaderActions(
    navigation,
    order && stop.isOffered(order) ? [{ title: stop.text, onPress: () => void take(stop, order) }] : [],
  );
  return (
    <Loaded from={found}>
      {(order) => (
        <DocumentScreen
          lines={order.details}
          find={findPriceLines}
          placeholder={$t({ defaultMessage: '输入规格条码/代码/名称搜索' })}
          keyExtractor={({ variant_id }) => String(variant_id)}
          head={
            <InfoCard
              facts={priceOrderFacts(
                order,
                order.branches.map(({ name }) => name),
              )}
            />
          }
          renderLine={(line) => <PriceOrderLine line={line} order={order} />}
          footer={(lines) => (
            <ActionFooter left={$t({ defaultMessage: '品项：{count}' }, { count: lines.length })} actions={[]} />
          )}
        />
      )}
    </Loaded>
  );
}

export const StackScreen = defineScreen<Params>({
  name: 'zorvane/zorvane-product-price/detail-item',
  component: SavedPriceOrder,
  options: { title: $t({ defaultMessage: '商城商品调价' }) },
});
