import { useHeaderActions } from '#/components/header/useHeaderActions';
import { useLoad } from '#/components/hooks/useLoad';
import { Loaded } from '#/components/page/Loaded';
import { DocumentScreen } from '#/documents/DocumentScreen';
import { InfoCard } from '#/documents/InfoCard';
import { useSharePdf } from '#/documents/useSharePdf';
import { navigate } from '#/services/navigation/rootNavigation';
import { defineScreen, type ScreenNavigation, type ScreenProps } from '#/services/navigation/screenDefinition';
import { useMay } from '#/services/rights/may';
import { $t } from '#/services/text/intl';
import { joined } from '#/services/text/joined';
import { returnPdf } from '#/trade/wholesale/documentPdf';
import { isWholesaleReturnPending, WHOLESALE_RETURN_PRICE } from '#/trade/wholesale/return/returnDocument';
import { getWholesaleReturn } from '#/trade/wholesale/return/wholesaleBackService';
import type { WholesaleReturnOrder } from '#/trade/wholesale/return/wholesaleReturn';
import { WholesaleFooter } from '#/trade/wholesale/WholesaleFooter';
import { WholesaleLineCard } from '#/trade/wholesale/WholesaleLineCard';
import { wholesaleLineKey } from '#/trade/wholesale/wholesaleLines';

export interface Params {
  /** The return's number. */
  id: string;
}

const ReturnHead = ({ order }: { order: WholesaleReturnOrder }) => (
  <InfoCard
    title={order.wholesaleReturnFid}
    facts={[
      [$t({ defaultMessage: '客户' }), order.clientName],
      isWholesaleReturnPending(order)
        ? [$t({ defaultMessage: '制单人' }), joined(' · ', order.orderCreator, order.orderCreateTime)]
        : [$t({ defaultMessage: '审核人' }), joined(' · ', order.orderAuditor, order.orderAuditTime)],
      [$t({ defaultMessage: '单据备注：' }), order.orderMemo],
    ]}
  />
);

/** Shows a return of the client. */
function Return({ navigation, order }: { navigation: ScreenNavigation; order: WholesaleReturnOrder }) {
  const seesPrices = useMay(WHOLESALE_RETURN_PRICE);
  const share = useSharePdf(() => returnPdf(order.branchNum, order.wholesaleReturnFid));
  useHeaderActions(navigation, seesPrices ? [share] : undefined);
  return (
    <DocumentScreen
      lines={order.details}
      keyExtractor={wholesaleLineKey}
      renderLine={(line) => (
        <WholesaleLineCard
          line={line}
          editable={false}
          disabled
          priceAuthority={WHOLESALE_RETURN_PRICE}
          onPress={() => navigate('dealer/back-order-detail', { item: line, order })}
        />
      )}
      head={<ReturnHead order={order} />}
      footer={<WholesaleFooter lines={order.details} priceRight={WHOLESALE_RETURN_PRICE} actions={[]} />}
    />
  );
}

function ReturnScreen({ navigation, route }: ScreenProps<Params>) {
  const { id } = route.params;
  const found = useLoad(() => getWholesaleReturn(id), [id]);
  return <Loaded from={found}>{(order) => <Return navigation={navigation} order={order} />}</Loaded>;
}

export const StackScreen = defineScreen<Params>({
  name: 'dealer/back-order',
  component: ReturnScreen,
  options: { title: $t({ defaultMessage: '退货清单' }) },
});
