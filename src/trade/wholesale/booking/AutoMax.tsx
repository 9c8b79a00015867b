import { useState } from 'react';
import { ButtonGroup } from '#/components/button/ButtonGroup';
import { List } from '#/components/list/List';
import { ListItem } from '#/components/list/ListItem';
import { askAbove } from '#/components/overlay/overlayHost';
import { Popup } from '#/components/overlay/Popup';
import { quantityIn } from '#/services/documents/quantityText';
import { moneyText } from '#/services/numbers/moneyText';
import { useMay } from '#/services/rights/may';
import { $t } from '#/services/text/intl';
import { BOOKING_PRICE } from '#/trade/wholesale/booking/booking';
import type { StockCheck } from '#/trade/wholesale/wholesaleService';

interface Props {
  found: StockCheck;
  onAnswer: (cuts: boolean) => void;
  onClosed: () => void;
}

/** Shows lines that exceed the centre's stock and asks whether to reduce them. It can only be closed by its buttons. */
function AutoMaxSheet({ found: { requestAuditResultDetails, totalMoney }, onAnswer, onClosed }: Props) {
  const [isOpen, setOpen] = useState(true);
  const mayPrice = useMay(BOOKING_PRICE);
  const answer = (cuts: boolean) => {
    if (!isOpen) return;
    setOpen(false);
    onAnswer(cuts);
  };
  return (
    <Popup
      title={$t({ defaultMessage: '下列商品超过中心库存，是否自动调整' })}
      visible={isOpen}
      height={0.8}
      animationType="none"
      maskClosable={false}
      onClose={() => answer(false)}
      onAnimationEnd={(opened) => opened || onClosed()}
      footer={
        <ButtonGroup
          actions={[
            { text: $t({ defaultMessage: '取消' }), type: 'warning', onPress: () => answer(false) },
            { text: $t({ defaultMessage: '确定' }), type: 'primary', onPress: () => answer(true) },
          ]}
        />
      }
    >
      <List>
        <ListItem
          title={$t({ defaultMessage: '调整后预计订单金额' })}
          extra={`¥${mayPrice ? moneyText(totalMoney ?? 0) : '***'}`}
        />
        {requestAuditResultDetails.map(({ itemName, centerInventoryUseQty, useUnit }, index) => (
          <ListItem
            key={index}
            title={itemName}
            extra={$t({ defaultMessage: '中心库存 {stock}' }, { stock: quantityIn(centerInventoryUseQty, useUnit) })}
          />
        ))}
      </List>
    </Popup>
  );
}

export const askAutoMax = (found: StockCheck): Promise<boolean> =>
  askAbove((asked) => <AutoMaxSheet found={found} {...asked} />);
