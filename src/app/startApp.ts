import { createAppStore } from '#/app/appStore';
import { removeOldPictures } from '#/app/oldPictures';
import { initPush } from '#/app/push';
import { screens } from '#/app/screens';
import { Modal } from '#/components/overlay/Modal';
import { intercept } from '#/services/http/accessToken';
import { onSignInAgain, request } from '#/services/http/httpClient';
import { navigationRef, registerRoutes } from '#/services/navigation/rootNavigation';
import { LogoutReason, logout } from '#/services/session/appActions';
import { bindSession, dispatch } from '#/services/session/session';
import { $t } from '#/services/text/intl';

function askToSignInAgain(text: string): void {
  // The launch screen renews the token itself, and asks for the password if that fails.
  if (navigationRef.getCurrentRoute()?.name === 'launch') return;
  const confirm = {
    text: $t({ defaultMessage: '确定' }),
    onPress: () => dispatch(logout(LogoutReason.credentials)),
  };
  Modal.alert($t({ defaultMessage: '提示' }), text, [confirm], 'error', { maskClosable: false });
}

/** Creates the store and passes it to the service layer. */
export function startApp(): ReturnType<typeof createAppStore> {
  initPush();
  const app = createAppStore();
  bindSession(app.store, app.persistor);
  registerRoutes(screens.map(({ name }) => name));
  intercept(request);
  onSignInAgain(askToSignInAgain);
  void app.persistor.restored.then(removeOldPictures).catch(console.warn);
  return app;
}
