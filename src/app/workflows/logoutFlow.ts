import type { Persistor } from '#/app/persistence';
import { removePersonalKeys } from '#/app/personalData';
import { endPush } from '#/app/push';
import type { StartListening } from '#/app/workflows/rootSaga';
import { reset } from '#/services/navigation/rootNavigation';
import { STOCK_TAKING_DRAFTS } from '#/services/platform/appConstants';
import { delay } from '#/services/platform/delay';
import { endsSession, LogoutReason, logout } from '#/services/session/appActions';

const ENDS_STOCK_COUNTS: LogoutReason[] = [LogoutReason.branch, LogoutReason.settings];
/** How long the push service may take. It answers late or never where the phone can't reach it. */
const PATIENCE = 2000;

/**
 * Clears the device, ends the notices and opens the launch screen after a sign-out. The reducers have reset the state
 * already.
 */
export function logoutFlow(startListening: StartListening, persistor: Persistor): void {
  startListening({
    actionCreator: logout,
    effect: async ({ payload: reason }, { unsubscribe, subscribe }) => {
      // A second sign-out is ignored until this one has finished.
      unsubscribe();
      try {
        await purge(reason, persistor);
        await Promise.race([endPush(), delay(PATIENCE)]);
        reset({ index: 0, routes: [{ name: 'launch' }] });
      } finally {
        subscribe();
      }
    },
  });
}

async function purge(reason: LogoutReason, persistor: Persistor): Promise<void> {
  // After lost credentials the same user continues with the stored data. The sign-in of another user clears the device.
  if (endsSession(reason))
    await removePersonalKeys(ENDS_STOCK_COUNTS.includes(reason) ? [] : [STOCK_TAKING_DRAFTS]).catch(console.warn);
  // The records of slices follow the state: they are removed if a reset has emptied the slice, and stay otherwise.
  await persistor.flush().catch(console.warn);
}
