import type { ComponentProps } from 'react';
import { ActionFooter } from '#/components/button/ActionFooter';
import { Text } from '#/components/text/Text';
import { saveAndAudit } from '#/documents/saveAndAudit';
import type { Press } from '#/documents/savedKind';
import { orderStatistic, shownTotals } from '#/services/documents/statistics';
import { may } from '#/services/rights/may';
import { hasFeature } from '#/services/session/features';
import { $t } from '#/services/text/intl';
import type { Cart } from '#/trade/requisition/cart';
import { REQUEST_RIGHTS } from '#/trade/requisition/newRequisition';
import { purchaseQuantity, REQUESTED_FIELDS, type RequestOrderLine } from '#/trade/requisition/requestLine';
import { requestPrice } from '#/trade/requisition/requisition';

interface Props {
  order: Cart;
  /** The lines of the totals. Default: all lines of the order. */
  lines?: readonly RequestOrderLine[];
  /** Saves or audits the order. The buttons depend on the user's rights. */
  submit?: (how: Press) => Promise<void>;
  actions?: ComponentProps<typeof ActionFooter>['actions'];
}

/** The totals of a requisition, the volume and weight of its goods, and its actions. */
export function RequestFooter({ order, lines = order.details, submit, actions = [] }: Props) {
  const buysByPack = hasFeature('purchaseAmount');
  const { areaSize, weight } = orderStatistic(lines, REQUESTED_FIELDS);
  const load = [
    !!areaSize && $t({ defaultMessage: '体积：{areaSize}' }, { areaSize }),
    !!weight && $t({ defaultMessage: '重量：{weight}' }, { weight }),
    buysByPack && $t({ defaultMessage: '采购数量：{amount}' }, { amount: purchaseQuantity(lines) }),
  ].filter(Boolean);
  const isRefused = submit && !may(REQUEST_RIGHTS);
  return (
    <ActionFooter
      above={
        (load.length > 0 || isRefused) && (
          <>
            {isRefused && (
              <Text size="sm" color="error">
                {$t({ defaultMessage: '当前用户没有要货单的制单和审核权限，请联系管理员' })}
              </Text>
            )}
            {load.length > 0 && (
              <Text size="sm" color="grey">
                {load.join(' ')}
              </Text>
            )}
          </>
        )
      }
      {...shownTotals(lines, may(requestPrice(order)), REQUESTED_FIELDS)}
      actions={[
        ...(submit
          ? saveAndAudit(submit, { maySave: may('要货单制单'), mayAudit: may('要货单审核'), disabled: !lines.length })
          : []),
        ...actions,
      ]}
    />
  );
}
