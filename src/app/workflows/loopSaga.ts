import { isAnyOf } from '@reduxjs/toolkit';
import { Platform } from 'react-native';
import type { RootState } from '#/app/rootReducer';
import type { StartListening } from '#/app/workflows/rootSaga';
import { Modal } from '#/components/overlay/Modal';
import { loopLockOrder, releaseAll } from '#/services/documents/locks';
import { getEnv } from '#/services/platform/appEnvironment';
import { appActive, appHide, appUnmount, login, logout } from '#/services/session/appActions';
import { keepsShops } from '#/services/session/unionUser';
import { heartbeat } from '#/services/user/heartbeat';

const FIVE_MINUTES = 300_000;
const A_MOMENT = 1000;

/** Sends heartbeats and renews the locks of documents while a signed-in user has the app open. */
export function loopSaga(startListening: StartListening): void {
  let next: ReturnType<typeof setTimeout> | undefined;
  startListening({
    matcher: isAnyOf(login, appActive),
    effect: (_, { getState }) => {
      const state = getState();
      if (next || !isSignedIn(state)) return;
      const send = () => {
        const waits = isMoving(getState());
        if (!waits) renewLocks().catch(console.warn);
        if (!waits && usesVio(state)) heartbeat(state.user.userId).catch(console.warn);
        next = setTimeout(send, waits ? A_MOMENT : FIVE_MINUTES);
      };
      send();
    },
  });
  startListening({
    matcher: isAnyOf(logout, appHide, appUnmount),
    effect: () => {
      clearTimeout(next);
      next = undefined;
    },
  });
  // Otherwise colleagues would have to wait until the locks end by themselves.
  if (Platform.OS === 'web') window.addEventListener('pagehide', () => void releaseAll());
}

async function renewLocks(): Promise<void> {
  const lost = await loopLockOrder();
  if (lost) Modal.error(lost);
}

const usesVio = ({ unionUser }: RootState) => keepsShops(unionUser);

/** Between a change of branch and the following automatic sign-in there are tokens, but no user. */
const isSignedIn = (state: RootState) =>
  Boolean(state.login.access_token && (usesVio(state) ? state.user.userId : state.unionUser.id));

/** During a change of company requests go to a back office that doesn't know the signed-in user yet. */
const isMoving = ({ login: { bookCode } }: RootState) => getEnv().bookCode !== bookCode;
