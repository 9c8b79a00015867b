import { WHOLESALE_USER } from '#/services/platform/appConstants';
import { getSession } from '#/services/session/session';

export const isWholesaleClient = (): boolean => getSession().user.userType === WHOLESALE_USER;

/** Returns the call for both kinds of user: a wholesale client's question goes to the wholesale service. */
export const byUser =
  <Sent extends unknown[], Answer>(
    storeUser: (...sent: Sent) => Promise<Answer>,
    wholesaleClient: (...sent: Sent) => Promise<Answer>,
  ) =>
  (...sent: Sent): Promise<Answer> =>
    (isWholesaleClient() ? wholesaleClient : storeUser)(...sent);
