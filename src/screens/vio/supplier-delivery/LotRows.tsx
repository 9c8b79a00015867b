import dayjs from 'dayjs';
import { InputItem } from '#/components/input/InputItem';
import { DatePickerItem } from '#/components/picker/DatePickerItem';
import { $t } from '#/services/text/intl';
import { deliveryLineNeedsLot, withDeliveryProductDate } from '#/trade/purchase/supplierDelivery/deliveryLines';
import type { DeliveryLine, SupplierDeliveryOrder } from '#/trade/purchase/supplierDelivery/supplierDelivery';

interface Props {
  line: DeliveryLine;
  order: SupplierDeliveryOrder;
  editable?: boolean;
  onChange: (line: DeliveryLine) => void;
}

/** The rows for the production date, and for the lot if the goods are kept by lot. */
export const LotRows = ({ line, order, editable = true, onChange }: Props) => (
  <>
    <DatePickerItem
      title={$t({ defaultMessage: '生产日期' })}
      mode="date"
      format="YYYY-MM-DD HH:mm:ss"
      required={line.itemNeedProductDate}
      disabled={!editable}
      value={line.itemProductDate}
      defaultDate={dayjs().startOf('day')}
      maxDate="today"
      extra="--"
      onChange={(date) => onChange(withDeliveryProductDate(line, date, order))}
    />
    {deliveryLineNeedsLot(line, order) && (
      <InputItem
        title={$t({ defaultMessage: '批次' })}
        maxLength={50}
        editable={editable}
        value={line.itemLotNumber ?? ''}
        onChangeText={(itemLotNumber) => onChange({ ...line, itemLotNumber })}
      />
    )}
  </>
);
