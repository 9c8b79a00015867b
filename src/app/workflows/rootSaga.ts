import type { SagaIterator } from 'redux-saga';
import { all, spawn, takeEvery } from 'redux-saga/effects';
import type { Persistor } from '#/app/persistence';
import { logoutFlow } from '#/app/workflows/logoutFlow';
import { loopSaga } from '#/app/workflows/loopSaga';
import { stockTaking } from '#/app/workflows/stockTaking';
import { appHide, appUnmount } from '#/services/session/appActions';

/** What goes on in the background for as long as the app lives; one that fails doesn't take the others along. */
export function* rootSaga(persistor: Persistor): SagaIterator {
  yield all([
    spawn(stockTaking),
    spawn(loopSaga),
    spawn(logoutFlow, persistor),
    // The system may end an app that nobody looks at.
    takeEvery([appHide, appUnmount], persistor.flush),
  ]);
}
