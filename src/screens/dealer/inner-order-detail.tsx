import { SubmitFooter } from '#/components/button/SubmitFooter';
import { OrderLineCard } from '#/components/goods/OrderLineCard';
import { DocumentScreen } from '#/documents/DocumentScreen';
import { InfoCard } from '#/documents/InfoCard';
import { SavedDocument } from '#/documents/SavedDocument';
import { shownTotals } from '#/services/documents/statistics';
import { navigate } from '#/services/navigation/rootNavigation';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { may } from '#/services/rights/may';
import { $t } from '#/services/text/intl';
import { CLAIM_PRICE, type Claim, isApproved, useClaimOrder } from '#/trade/wholesale/claim/claim';
import { claimOpening } from '#/trade/wholesale/claim/claimKind';
import { approvedLine } from '#/trade/wholesale/claim/claimRules';
import { wholesaleLineKey } from '#/trade/wholesale/wholesaleLines';

export interface Params {
  /** The application's number. */
  id: string;
}

/** Shows an application of the client with its answer. An approved one only shows the approved quantities. */
function OwnClaim({ claim }: { claim: Claim }) {
  const order = useClaimOrder(claim);
  const lines = isApproved(order)
    ? order.whsInnerOrderDetails.map(approvedLine).filter(({ itemUseQty }) => itemUseQty > 0)
    : order.whsInnerOrderDetails;
  const { count, amount, money } = shownTotals(lines, may(CLAIM_PRICE));
  return (
    <DocumentScreen
      lines={lines}
      keyExtractor={wholesaleLineKey}
      renderLine={(line) => (
        <OrderLineCard
          item={{ ...line, itemMemo: '' }}
          authority={CLAIM_PRICE}
          footer={[
            { title: $t({ defaultMessage: '申请备注' }), content: line.itemMemo },
            { title: $t({ defaultMessage: '批复备注' }), content: line.itemApproveMemo },
          ]}
          onPress={() => navigate('dealer/inner-order-edit', { item: line, doc: claim.key })}
        />
      )}
      head={
        <InfoCard
          title={order.innerOrderFid}
          facts={[
            [$t({ defaultMessage: '客户' }), order.clientName],
            [$t({ defaultMessage: '退货原因' }), order.innerOrderReason],
            [$t({ defaultMessage: '申请时间' }), order.innerOrderCreateTime],
            !!order.innerOrderApproveTime && [$t({ defaultMessage: '处理时间' }), order.innerOrderApproveTime],
            !!order.innerOrderApproveMemo && [$t({ defaultMessage: '处理备注' }), order.innerOrderApproveMemo],
          ]}
        />
      }
      footer={<SubmitFooter itemCount={count} totalCount={amount} totalPrice={money} />}
    />
  );
}

const OwnClaimScreen = ({ route }: ScreenProps<Params>) => (
  <SavedDocument opening={() => claimOpening({ innerOrderFid: route.params.id })}>
    {(claim) => <OwnClaim claim={claim} />}
  </SavedDocument>
);

export const StackScreen = defineScreen<Params>({
  name: 'dealer/inner-order-detail',
  component: OwnClaimScreen,
  options: { title: $t({ defaultMessage: '售后申请单' }) },
});
