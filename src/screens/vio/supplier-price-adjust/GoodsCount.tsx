import { Text } from '#/components/text/Text';
import { $t } from '#/services/text/intl';
import type { SupplierAdjustmentOrder } from '#/trade/purchase/priceAdjustment/priceAdjust';

export const GoodsCount = ({ order }: { order: SupplierAdjustmentOrder }) => (
  <Text size="h3" color="dark">
    {$t({ defaultMessage: '品项：' })}
    <Text size="h3" color="primary">
      {order.supplierAdjustmentDetails.length}
    </Text>
  </Text>
);
