import { isAnyOf, type TypedStartListening } from '@reduxjs/toolkit';
import type { Persistor } from '#/app/persistence';
import type { RootState } from '#/app/rootReducer';
import { logoutFlow } from '#/app/workflows/logoutFlow';
import { loopSaga } from '#/app/workflows/loopSaga';
import { stockTaking } from '#/app/workflows/stockTaking';
import { appHide, appUnmount } from '#/services/session/appActions';

export type StartListening = TypedStartListening<RootState>;

/** Starts the background tasks of the app. A failed task doesn't stop the others. */
export function rootSaga(startListening: StartListening, persistor: Persistor): void {
  stockTaking(startListening);
  loopSaga(startListening);
  logoutFlow(startListening, persistor);
  // The system may end an app in the background.
  startListening({ matcher: isAnyOf(appHide, appUnmount), effect: persistor.flush });
}
