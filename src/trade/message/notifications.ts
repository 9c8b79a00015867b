import { backOffice } from '#/services/http/calls';
import { START_PATIENCE } from '#/services/http/timeLimit';
import type { Notification } from '#/services/session/basicData';

const basic = backOffice('/vireon-center/v2/basic', 'content');

const offUnlessSaid = {
  onlineOrderFetchNotice: false,
  onlineOrderTransferNotice: false,
  onlineTransferErrorNotice: false,
  onlineReturnOrderNotice: false,
};

/** Returns which reminders the user has turned on. */
export const getNotificationState = basic.get<Partial<Notification>, string | number>(
  (appUserNum) => `/appMachine/find/${appUserNum}`,
  { read: (switches: Partial<Notification>) => ({ ...offUnlessSaid, ...switches }), timeout: START_PATIENCE },
);
