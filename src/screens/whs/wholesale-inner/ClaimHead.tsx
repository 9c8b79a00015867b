import { useLoad } from '#/components/hooks/useLoad';
import { List } from '#/components/list/List';
import { Modal } from '#/components/overlay/Modal';
import { PickerItem } from '#/components/picker/PickerItem';
import { DocumentNotes } from '#/documents/DocumentNotes';
import { InfoCard } from '#/documents/InfoCard';
import { messageOf } from '#/services/http/reply';
import { $t } from '#/services/text/intl';
import { type Claim, changeClaim, isMaking, useClaimOrder } from '#/trade/wholesale/claim/claim';
import { getDealerInnerReasons } from '#/trade/wholesale/portal/dealerService';

const MAX_PICTURES = 100;

/** Who sends goods back, why, and what they look like. */
export function ClaimHead({ claim }: { claim: Claim }) {
  const order = useClaimOrder(claim);
  const editable = isMaking(order);
  const { data: reasons = [] } = useLoad(getDealerInnerReasons, [], {
    onError: (error) => Modal.error(messageOf(error)),
  });
  return (
    <>
      <InfoCard
        facts={[
          !!order.innerOrderFid && [$t({ defaultMessage: '单据号' }), order.innerOrderFid],
          [$t({ defaultMessage: '客户' }), order.clientName],
          !!order.wholesaleOrderFid && [$t({ defaultMessage: '批发销售单' }), order.wholesaleOrderFid],
        ]}
      />
      <List>
        <PickerItem
          required
          title={$t({ defaultMessage: '退货原因' })}
          data={reasons.map(({ reasonName }) => ({ label: reasonName, value: reasonName }))}
          value={order.innerOrderReason}
          extra={order.innerOrderReason || undefined}
          disabled={!editable}
          onChange={(innerOrderReason) => changeClaim(claim, { innerOrderReason })}
        />
      </List>
      <DocumentNotes
        images={order.images ?? []}
        maxImages={MAX_PICTURES}
        onChangeImages={(images) => changeClaim(claim, { images })}
        memo={order.innerOrderMemo}
        onChangeMemo={(innerOrderMemo) => changeClaim(claim, { innerOrderMemo })}
        placeholder={$t({ defaultMessage: '输入订单备注' })}
        editable={editable}
      />
    </>
  );
}
