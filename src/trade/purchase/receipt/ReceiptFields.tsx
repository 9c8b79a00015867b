import dayjs from 'dayjs';
import { StyleSheet } from 'react-native';
import { useToday } from '#/components/hooks/useToday';
import { List } from '#/components/list/List';
import { ListItem } from '#/components/list/ListItem';
import { DatePickerItem } from '#/components/picker/DatePickerItem';
import { PickItem } from '#/components/picker/PickItem';
import { pickSalesman } from '#/components/picker/pickers';
import { whitespace } from '#/components/theme/themeTokens';
import { OrderNotes } from '#/documents/OrderNotes';
import { useSession } from '#/services/session/session';
import { $t } from '#/services/text/intl';
import { receivedOn } from '#/trade/purchase/receipt/receipt';
import { changeReceipt, type Receipt, useReceiptOrder } from '#/trade/purchase/receipt/receiptDocument';

interface Props {
  receipt: Receipt;
  editable?: boolean;
}

/** The pictures, the remark, the salesman and the date of a receipt. */
export function ReceiptFields({ receipt, editable = true }: Props) {
  const order = useReceiptOrder(receipt);
  const { operator, receiveOrderDate } = order;
  const today = useToday();
  const branchNum = useSession(({ user }) => user.branchNum);
  const salesman = { title: $t({ defaultMessage: '业务员' }), required: editable, extra: operator };
  return (
    <>
      <OrderNotes order={order} onChange={(changes) => changeReceipt(receipt, changes)} editable={editable} />
      <List style={styles.list}>
        {editable ? (
          <PickItem
            {...salesman}
            pick={() => pickSalesman({ branchNum, value: operator ? { employeeName: operator } : undefined })}
            onChange={({ employeeName }) => changeReceipt(receipt, { operator: employeeName })}
          />
        ) : (
          <ListItem {...salesman} />
        )}
        <DatePickerItem
          title={$t({ defaultMessage: '收货日期' })}
          mode="date"
          disabled={!editable}
          value={editable ? receivedOn({ receiveOrderDate }, today) : receiveOrderDate}
          extra="--"
          onChange={(date) => changeReceipt(receipt, { receiveOrderDate: `${date} ${dayjs().format('HH:mm:ss')}` })}
        />
      </List>
    </>
  );
}

const styles = StyleSheet.create({ list: { marginBottom: whitespace } });
