import dayjs from 'dayjs';
import { useState } from 'react';
import { ActionFooter } from '#/components/button/ActionFooter';
import { InputItem } from '#/components/input/InputItem';
import { confirm } from '#/components/overlay/ask';
import { Popup } from '#/components/overlay/Popup';
import { DatePickerItem } from '#/components/picker/DatePickerItem';
import { $t } from '#/services/text/intl';
import { changeDelivery, type Delivery } from '#/trade/purchase/supplierDelivery/deliveryDocument';
import { withLots } from '#/trade/purchase/supplierDelivery/deliveryLines';

interface Props {
  delivery: Delivery;
  visible: boolean;
  onClose: () => void;
}

/** Sets one lot number and production date for all goods that need a lot and lack either. */
export function BatchPanel({ delivery, visible, onClose }: Props) {
  const [itemProductDate, setDate] = useState(() => dayjs().format('YYYY-MM-DD 00:00:00'));
  const [itemLotNumber, setLot] = useState(() => dayjs().format('YYYYMMDDHHmmss'));
  const take = async () => {
    if (!(await confirm($t({ defaultMessage: '确定一键生成批次?' })))) return;
    onClose();
    const { order } = delivery.get();
    changeDelivery(delivery, { details: withLots(order.details, { itemLotNumber, itemProductDate }, order) });
  };
  return (
    <Popup
      visible={visible}
      onClose={onClose}
      title={$t({ defaultMessage: '一键生成批次' })}
      footer={
        <ActionFooter
          left={null}
          actions={[
            { text: $t({ defaultMessage: '取消' }), type: 'warning', onPress: onClose },
            {
              text: $t({ defaultMessage: '确定' }),
              type: 'primary',
              disabled: !itemLotNumber,
              onPress: () => void take(),
            },
          ]}
        />
      }
    >
      <DatePickerItem
        title={$t({ defaultMessage: '生产日期' })}
        mode="date"
        format="YYYY-MM-DD HH:mm:ss"
        maxDate="today"
        value={itemProductDate}
        onChange={setDate}
      />
      <InputItem title={$t({ defaultMessage: '批次' })} maxLength={50} value={itemLotNumber} onChangeText={setLot} />
    </Popup>
  );
}
