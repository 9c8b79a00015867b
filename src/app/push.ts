import { pushClient } from '#/app/pushClient';
import { SUPPLIER_USER } from '#/services/platform/appConstants';
import { updateLogin } from '#/services/session/login';
import { dispatch, getSession } from '#/services/session/session';

let isStarted = false;

/** Starts the phone's push service with the app; a sign-in tries again where that has failed. The app works without it. */
export function initPush(): void {
  if (isStarted || !pushClient) return;
  isStarted = true;
  pushClient.start().catch((error) => {
    isStarted = false;
    console.error(error);
  });
}

/** The name under which the account's notices are sent. */
function accountAlias(): string {
  const { user, unionUser } = getSession();
  return user.userType === SUPPLIER_USER ? `S${user.userId}` : `${unionUser.company?.id}-${unionUser.id}`;
}

/** The name that the device is bound to, or is just being. It is stored: the binding outlives the app. */
const boundTo = (): string => getSession().login.pushAlias;
const noteBound = (pushAlias: string): void => dispatch(updateLogin({ pushAlias }));

/** Binds this device to the signed-in user's notices. */
export async function startPush(): Promise<void> {
  if (!pushClient) return;
  try {
    const alias = accountAlias();
    console.log(`device ${await pushClient.deviceId()}`);
    // Noted first: a binding that breaks off halfway has to be undone as well.
    noteBound(alias);
    await pushClient.bind(alias);
    if (boundTo() !== alias) return await pushClient.unbind(alias);
    const { messageArrived, messageTapped } = await import('#/app/pushMessages');
    pushClient.listen(
      (message) => void messageArrived(message, alias),
      (message) => void messageTapped(message, alias),
    );
    console.log(`bind account success:${alias}`);
  } catch (error) {
    console.log('bind account error:', error);
  }
}

/** The next user must not receive notices for this one. */
export async function endPush(): Promise<void> {
  const alias = boundTo();
  if (!pushClient || !alias) return;
  noteBound('');
  pushClient.stopListening();
  try {
    await pushClient.unbind(alias);
    console.log('stop receive notifications');
  } catch (error) {
    // Tried again when somebody else signs in.
    if (!boundTo()) noteBound(alias);
    console.log('unbind account failed:', error);
  }
}
