import type { Persistor } from '#/app/persistence';
import { removePersonalKeys } from '#/app/personalData';
import { endPush } from '#/app/push';
import type { StartListening } from '#/app/workflows/rootSaga';
import { reset } from '#/services/navigation/rootNavigation';
import { STOCK_TAKING_DRAFTS } from '#/services/platform/appConstants';
import { endsSession, LogoutReason, logout } from '#/services/session/appActions';

const ENDS_STOCK_COUNTS: LogoutReason[] = [LogoutReason.branch, LogoutReason.settings];

/** The reducers have reset the state by now; the device, the notices and the screens follow. */
export function logoutFlow(startListening: StartListening, persistor: Persistor): void {
  startListening({
    actionCreator: logout,
    effect: async ({ payload: reason }, { unsubscribe, subscribe }) => {
      // A second sign-out that comes before this one is done has nothing to add.
      unsubscribe();
      await purge(reason, persistor);
      await endPush();
      reset({ index: 0, routes: [{ name: 'launch' }] });
      subscribe();
    },
  });
}

async function purge(reason: LogoutReason, persistor: Persistor): Promise<void> {
  // After lost credentials the same user goes on where they stood; the sign-in of another one clears the device.
  if (endsSession(reason))
    await removePersonalKeys(ENDS_STOCK_COUNTS.includes(reason) ? [] : [STOCK_TAKING_DRAFTS]).catch(console.warn);
  // The records of slices are never purged but made to say what the state says: what a reset has emptied goes,
  // what it has left, or what was put back meanwhile, stays.
  await persistor.flush().catch(console.warn);
}
