import { WHOLESALE_USER } from '#/services/platform/appConstants';
import { getSession } from '#/services/session/session';

export const isWholesaleClient = (): boolean => getSession().user.userType === WHOLESALE_USER;

/** Returns a call for both kinds of user. Requests of wholesale clients go to the wholesale service. */
export const byUser =
  <Sent extends unknown[], Answer>(
    storeUser: (...sent: Sent) => Promise<Answer>,
    wholesaleClient: (...sent: Sent) => Promise<Answer>,
  ) =>
  (...sent: Sent): Promise<Answer> =>
    (isWholesaleClient() ? wholesaleClient : storeUser)(...sent);
