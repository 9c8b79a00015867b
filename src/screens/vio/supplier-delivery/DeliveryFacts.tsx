import { InfoCard } from '#/documents/InfoCard';
import { signers } from '#/documents/signatures';
import { $t } from '#/services/text/intl';
import type { SupplierDeliveryOrder } from '#/trade/purchase/supplierDelivery/supplierDelivery';

/** Shows the ordering branch, the supplier and the receiving store. */
export const DeliveryFacts = ({ order }: { order: SupplierDeliveryOrder }) => (
  <InfoCard
    facts={[
      !!order.orderFid && [$t({ defaultMessage: '单据号' }), order.orderFid],
      [$t({ defaultMessage: '供应商' }), order.supplierName],
      [$t({ defaultMessage: '订货门店' }), order.branchName],
      [$t({ defaultMessage: '收货门店' }), order.receiveBranchName],
      [$t({ defaultMessage: '收货仓库' }), order.storehouseName],
      ...signers(order),
    ]}
  />
);
