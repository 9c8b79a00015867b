import { SwitchItem } from '#/components/input/SwitchItem';
import { List } from '#/components/list/List';
import { tellFailure } from '#/components/overlay/tellFailure';
import { Page } from '#/components/page/Page';
import { inTurn } from '#/services/platform/inTurn';
import { type Notification, setBasicData } from '#/services/session/basicData';
import { dispatch, getSession, useSession } from '#/services/session/session';
import { $t } from '#/services/text/intl';
import {
  delFundNotificationState,
  RECEIPT_ORDER_TO_AUDIT,
  saveFundNotificationState,
} from '#/trade/message/fundReminder';
import { updateNotificationState } from '#/trade/message/messages';

export type Reminder = Exclude<keyof Notification, 'supplierPurchaseOrderNotice'>;

const labels = (): Record<Reminder, string> => ({
  onlineOrderTransferNotice: $t({ defaultMessage: '送货上门' }),
  onlineOrderFetchNotice: $t({ defaultMessage: '到店提货' }),
  onlineTransferErrorNotice: $t({ defaultMessage: '配送异常' }),
  onlineReturnOrderNotice: $t({ defaultMessage: '退款' }),
  receiptOrderAudited: $t({ defaultMessage: '付款单' }),
  onlinePriceAdjustmentNotice: $t({ defaultMessage: '调价单' }),
  onlineRequestBatchNotice: $t({ defaultMessage: '要货周期' }),
});

/** Saves a reminder. The fund service stores its own; all others are stored together. */
async function save(reminder: Reminder, notification: Partial<Notification>): Promise<void> {
  if (reminder !== 'receiptOrderAudited') {
    const appUserNum = Number(getSession().user.userId);
    return updateNotificationState({ ...notification, appUserNum });
  }
  const change = notification.receiptOrderAudited ? saveFundNotificationState : delFundNotificationState;
  return change({ notify_type: RECEIPT_ORDER_TO_AUDIT });
}

const saveInTurn = inTurn(save);

function flip(reminder: Reminder, on: boolean): void {
  const notification = { ...getSession().basicData.notification, [reminder]: on };
  dispatch(setBasicData({ notification }));
  saveInTurn(reminder, notification).catch(tellFailure);
}

interface Props {
  reminders: Reminder[];
  /** The state of a reminder that was never set. */
  unset: boolean;
}

/** Switches for the back office's reminders. */
export function Reminders({ reminders, unset }: Props) {
  const notification = useSession(({ basicData }) => basicData.notification);
  const names = labels();
  return (
    <Page>
      <List>
        {reminders.map((reminder) => (
          <SwitchItem
            key={reminder}
            title={names[reminder]}
            value={notification[reminder] ?? unset}
            onValueChange={(on) => flip(reminder, on)}
          />
        ))}
      </List>
    </Page>
  );
}
