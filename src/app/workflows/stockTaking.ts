import type { Task } from 'redux-saga';
import { call, cancel, take, takeLeading } from 'redux-saga/effects';
import { appActive, appHide, downloadProduct, logout } from '#/services/session/appActions';
import { clearGoods } from '#/store/stockTaking/database';

/** Keeps the offline goods catalogue; one download at a time, none while signed out or in the background. */
export function* stockTaking(): Generator {
  while (true) {
    const downloads = (yield takeLeading([downloadProduct, appActive], download)) as Task;
    const stop = yield take([logout, appHide]);
    yield cancel(downloads);
    if (logout.match(stop)) yield call(clearGoods);
  }
}

/** There is no catalogue to fill yet. */
function* download(): Generator {}
