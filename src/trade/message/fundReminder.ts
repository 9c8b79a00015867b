import { backOffice } from '#/services/http/calls';
import { START_PATIENCE } from '#/services/http/timeLimit';

const fund = backOffice('/fund-server/quorix.fund.notification', 'result');

/** The reminder for payment orders that wait for an audit. */
export const RECEIPT_ORDER_TO_AUDIT = 'RECEIPT_ORDER_TO_AUDIT';

interface FundReminder {
  notify_type: typeof RECEIPT_ORDER_TO_AUDIT;
}

/** Returns whether the user has turned the reminder on. */
export const getFundNotificationState = fund.get<boolean, FundReminder>('.state.read', { timeout: START_PATIENCE });
/** Turns the reminder on. `delFundNotificationState` turns it off. */
export const saveFundNotificationState = fund.post<void, FundReminder>('.state.save');
export const delFundNotificationState = fund.post<void, FundReminder>('.state.delete');
