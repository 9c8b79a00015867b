import { pushClient } from '#/app/pushClient';
import { SUPPLIER_USER } from '#/services/platform/appConstants';
import { updateLogin } from '#/services/session/login';
import { dispatch, getSession } from '#/services/session/session';

let isStarted = false;

/** Starts the phone's push service. After a failure the next sign-in tries again; the app works without it. */
export function initPush(): void {
  if (isStarted || !pushClient) return;
  isStarted = true;
  pushClient.start().catch((error) => {
    isStarted = false;
    console.error(error);
  });
}

/** Returns the name that notices for the account are sent to. */
function accountAlias(): string {
  const { user, unionUser } = getSession();
  return user.userType === SUPPLIER_USER ? `S${user.userId}` : `${unionUser.company?.id}-${unionUser.id}`;
}

/**
 * The name that the device is bound to, or is being bound to. It is stored, because the binding stays after the app
 * ends.
 */
const boundTo = (): string => getSession().login.pushAlias;
const noteBound = (pushAlias: string): void => dispatch(updateLogin({ pushAlias }));

/** Binds this device to the signed-in user's notices. */
export async function startPush(): Promise<void> {
  if (!pushClient) return;
  try {
    const alias = accountAlias();
    console.log(`device ${await pushClient.deviceId()}`);
    // Stored first, so that an interrupted binding is removed as well.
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

/** Ends the notices for this user, so that the next user doesn't receive them. */
export async function endPush(): Promise<void> {
  const alias = boundTo();
  if (!pushClient || !alias) return;
  noteBound('');
  pushClient.stopListening();
  try {
    await pushClient.unbind(alias);
    console.log('stop receive notifications');
    // The answer may come after the same user has signed in again.
    if (boundTo() === alias) await pushClient.bind(alias);
  } catch (error) {
    // Tried again when another user signs in.
    if (!boundTo()) noteBound(alias);
    console.log('unbind account failed:', error);
  }
}
