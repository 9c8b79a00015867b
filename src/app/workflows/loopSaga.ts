import type { SagaIterator } from 'redux-saga';
import { all, call, delay, race, select, take } from 'redux-saga/effects';
import type { RootState } from '#/app/rootReducer';
import { Modal } from '#/components/overlay/Modal';
import { loopLockOrder } from '#/services/documents/locks';
import { getEnv } from '#/services/platform/appEnvironment';
import { appActive, appHide, appUnmount, login, logout } from '#/services/session/appActions';
import { keepsShops } from '#/services/session/unionUser';
import { heartbeat } from '#/services/user/heartbeat';

const FIVE_MINUTES = 300_000;
const A_MOMENT = 1000;

/** While somebody is signed in and looks at the app, the back office hears of them and their documents stay locked. */
export function* loopSaga(): SagaIterator {
  while (true) {
    yield take([login, appActive]);
    const state: RootState = yield select();
    if (!isSignedIn(state)) continue;
    const loops = [call(repeat, renewLocks)];
    if (usesVio(state)) loops.push(call(repeat, () => heartbeat(state.user.userId)));
    yield race([all(loops), take([logout, appHide, appUnmount])]);
  }
}

async function renewLocks(): Promise<void> {
  const lost = await loopLockOrder();
  if (lost) Modal.error(lost);
}

const usesVio = ({ unionUser }: RootState) => keepsShops(unionUser);

/** Between a change of branch and the silent sign-in after it there are tokens, but nobody they belong to. */
const isSignedIn = (state: RootState) =>
  Boolean(state.login.access_token && (usesVio(state) ? state.user.userId : state.unionUser.id));

/** While the user moves to another company, requests go to a back office that doesn't know who is signed in here. */
const isMoving = ({ login: { bookCode } }: RootState) => getEnv().bookCode !== bookCode;

/** A call that takes long doesn't hold up the next one. */
function* repeat(send: () => Promise<unknown>): SagaIterator {
  while (true) {
    while (isMoving(yield select())) yield delay(A_MOMENT);
    send().catch(console.warn);
    yield delay(FIVE_MINUTES);
  }
}
