import { useState } from 'react';
import { ActionFooter } from '#/components/button/ActionFooter';
import { Check } from '#/components/input/Check';
import { InputItem } from '#/components/input/InputItem';
import { ListItem } from '#/components/list/ListItem';
import { Modal } from '#/components/overlay/Modal';
import { Popup } from '#/components/overlay/Popup';
import { $t } from '#/services/text/intl';
import { type FreightBasis, shareFreight } from '#/trade/purchase/receipt/freight';
import type { ReceiveOrder, ReceiveOrderLine } from '#/trade/purchase/receipt/receipt';

interface Props {
  order: Pick<ReceiveOrder, 'details'>;
  visible: boolean;
  setVisible: (visible: boolean) => void;
  /** Gets all lines with their shares. */
  submit: (lines: ReceiveOrderLine[]) => void;
}

const bases = (): [FreightBasis, string][] => [
  ['money', $t({ defaultMessage: '按金额' })],
  ['useQty', $t({ defaultMessage: '按数量' })],
  ['qty', $t({ defaultMessage: '按基本数量' })],
];

/** Spreads the freight over the lines of a receipt. The last amount and basis stay for the next time. */
export function FreightPopUp({ order, visible, setVisible, submit }: Props) {
  const [amount, setAmount] = useState('');
  const [chosen, setChosen] = useState<FreightBasis>('money');

  const confirmFreightMoney = () => {
    const money = Number(amount);
    if (!(money > 0 && Number.isFinite(money))) return Modal.error($t({ defaultMessage: '请输入正确金额' }));
    setVisible(false);
    const lines = shareFreight(order.details, money, chosen);
    if (lines) submit(lines);
    else Modal.error($t({ defaultMessage: '没有可以分摊的明细，请检查对应值是否都为0' }));
  };
  return (
    <Popup
      visible={visible}
      onClose={() => setVisible(false)}
      title={$t({ defaultMessage: '运费分摊' })}
      footer={
        <ActionFooter
          left={null}
          actions={[
            { text: $t({ defaultMessage: '取消' }), type: 'warning', onPress: () => setVisible(false) },
            { text: $t({ defaultMessage: '确定' }), type: 'primary', onPress: confirmFreightMoney },
          ]}
        />
      }
    >
      <InputItem
        title={$t({ defaultMessage: '分摊金额：' })}
        placeholder={$t({ defaultMessage: '请输入分摊金额' })}
        keyboardType="numeric"
        returnKeyType="done"
        value={amount}
        onChangeText={setAmount}
      />
      {bases().map(([basis, label]) => (
        <ListItem
          key={basis}
          role="radio"
          aria-checked={basis === chosen}
          title={label}
          extra={<Check checked={basis === chosen} />}
          onPress={() => setChosen(basis)}
        />
      ))}
    </Popup>
  );
}
