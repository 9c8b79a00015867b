import { DocumentNotes } from '#/documents/DocumentNotes';
import { InfoCard } from '#/documents/InfoCard';
import { $t } from '#/services/text/intl';
import { ClaimReason } from '#/trade/wholesale/claim/ClaimReason';
import { type Claim, changeClaim, isMaking, useClaimOrder } from '#/trade/wholesale/claim/claim';

const MAX_PICTURES = 100;

/** Shows the client, the reason of the return and the pictures. */
export function ClaimHead({ claim }: { claim: Claim }) {
  const order = useClaimOrder(claim);
  const editable = isMaking(order);
  return (
    <>
      <InfoCard
        facts={[
          !!order.innerOrderFid && [$t({ defaultMessage: '单据号' }), order.innerOrderFid],
          [$t({ defaultMessage: '客户' }), order.clientName],
          !!order.wholesaleOrderFid && [$t({ defaultMessage: '批发销售单' }), order.wholesaleOrderFid],
        ]}
      />
      <DocumentNotes
        images={order.images ?? []}
        maxImages={MAX_PICTURES}
        onChangeImages={(images) => changeClaim(claim, { images })}
        memo={order.innerOrderMemo}
        onChangeMemo={(innerOrderMemo) => changeClaim(claim, { innerOrderMemo })}
        placeholder={$t({ defaultMessage: '输入订单备注' })}
        editable={editable}
      >
        <ClaimReason
          order={order}
          disabled={!editable}
          onChange={(innerOrderReason, innerOrderReasonCode) =>
            changeClaim(claim, { innerOrderReason, innerOrderReasonCode })
          }
        />
      </DocumentNotes>
    </>
  );
}
