import { useState } from 'react';
import { ActionFooter } from '#/components/button/ActionFooter';
import { Check } from '#/components/input/Check';
import { InputItem } from '#/components/input/InputItem';
import { ListItem } from '#/components/list/ListItem';
import { Modal } from '#/components/overlay/Modal';
import { Popup } from '#/components/overlay/Popup';
import { $t } from '#/services/text/intl';
import { type FreightBasis, shareFreight } from '#/trade/purchase/receipt/freight';
import { changeReceipt, type Receipt } from '#/trade/purchase/receipt/receiptDocument';

interface Props {
  receipt: Receipt;
  visible: boolean;
  onClose: () => void;
}

const bases = (): [FreightBasis, string][] => [
  ['money', $t({ defaultMessage: '按金额' })],
  ['useQty', $t({ defaultMessage: '按数量' })],
  ['qty', $t({ defaultMessage: '按基本数量' })],
];

/** Divides the freight among the lines of a receipt. The sheet keeps its last amount and basis. */
function FreightPopUp({ receipt, visible, onClose }: Props) {
  const [amount, setAmount] = useState('');
  const [chosen, setChosen] = useState<FreightBasis>('money');

  const confirmFreightMoney = () => {
    const money = Number(amount);
    if (!(money > 0 && Number.isFinite(money))) return Modal.error($t({ defaultMessage: '请输入正确金额' }));
    onClose();
    const details = shareFreight(receipt.get().order.details, money, chosen);
    if (details) changeReceipt(receipt, { details });
    else Modal.error($t({ defaultMessage: '没有可以分摊的明细，请检查对应值是否都为0' }));
  };
  return (
    <Popup
      visible={visible}
      onClose={onClose}
      title={$t({ defaultMessage: '运费分摊' })}
      footer={
        <ActionFooter
          left={null}
          actions={[
            { text: $t({ defaultMessage: '取消' }), type: 'warning', onPress: onClose },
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

/** Returns the action that divides the freight among the lines of a receipt, and its sheet. */
export function useFreight(receipt: Receipt) {
  const [isOpen, setOpen] = useState(false);
  return {
    freight: { title: $t({ defaultMessage: '运费分摊' }), onPress: () => setOpen(true) },
    sheet: <FreightPopUp receipt={receipt} visible={isOpen} onClose={() => setOpen(false)} />,
  };
}
