import { useState } from 'react';
import { BranchSalePrice } from '#/components/goods/BranchSalePrice';
import { Text } from '#/components/text/Text';
import { GoodsHead } from '#/documents/GoodsHead';
import { InfoCard } from '#/documents/InfoCard';
import { LineEditor } from '#/documents/LineEditor';
import { isWithin } from '#/screens/vio/return-order/appliedReturns';
import { lineMoney } from '#/services/documents/lineMoney';
import { quantityIn } from '#/services/documents/quantityText';
import { rateOf } from '#/services/goods/units';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { product } from '#/services/numbers/round';
import { unitPriceText } from '#/services/numbers/unitPriceText';
import { useMay } from '#/services/rights/may';
import { $t } from '#/services/text/intl';
import type { ReturnOrderLine } from '#/trade/purchase/return/purchaseReturn';
import { PURCHASE_RETURN_PRICE } from '#/trade/purchase/return/returnDocument';

export interface Params {
  /** The line of the application. */
  originItem: ReturnOrderLine;
  itemUseQty: number;
  onChange: (itemUseQty: number) => void;
}

/** Edits the returned quantity of an application's line. */
function AppliedLine({ navigation, route }: ScreenProps<Params>) {
  const { originItem: line, itemUseQty, onChange } = route.params;
  const [quantity, setQuantity] = useState(itemUseQty);
  const mayPrice = useMay(PURCHASE_RETURN_PRICE);
  const money = (amount: number) => `¥${mayPrice ? unitPriceText(amount) : '***'}`;
  const confirmQuantity = () => {
    if (!isWithin(line, quantity)) return;
    onChange(quantity);
    navigation.goBack();
  };
  return (
    <LineEditor
      head={
        <>
          <GoodsHead
            line={line}
            extra={[<BranchSalePrice key="retail" itemNum={line.itemNum} itemUnit={line.itemUnit} />]}
          />
          <InfoCard
            title={$t({ defaultMessage: '退货详情' })}
            facts={[
              [$t({ defaultMessage: '退货单价' }), money(line.itemUsePrice)],
              [$t({ defaultMessage: '退货数量' }), quantityIn(line.itemUseQty, line.itemUseUnit)],
              [$t({ defaultMessage: '商品金额' }), money(lineMoney(line))],
            ]}
          />
        </>
      }
      fields={[
        {
          title: $t({ defaultMessage: '退货数量({itemUseUnit})' }, { itemUseUnit: line.itemUseUnit }),
          value: quantity,
          onChange: setQuantity,
        },
      ]}
      entered={quantity}
      onConfirm={confirmQuantity}
      beside={
        <Text size="h3" color="dark">
          {$t({ defaultMessage: '小计：' })}
          <Text size="h1" color="error">
            {money(lineMoney({ itemPrice: line.itemPrice, itemQty: product(quantity, rateOf(line)) }))}
          </Text>
        </Text>
      }
    />
  );
}

export const StackScreen = defineScreen<Params>({
  name: 'vio/return-order/internal-apply-back-detail',
  component: AppliedLine,
  options: { title: $t({ defaultMessage: '商品管理' }) },
});
