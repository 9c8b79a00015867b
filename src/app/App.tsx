import { useFonts } from 'expo-font';
import { StatusBar } from 'expo-status-bar';
import { useEffect } from 'react';
import { AppState, Platform, StyleSheet, View } from 'react-native';
import { SafeAreaProvider } from 'react-native-safe-area-context';
import { Provider } from 'react-redux';
import type { createAppStore } from '#/app/appStore';
import { Navigator } from '#/app/Navigator';
import { NotStoredMark } from '#/app/NotStoredMark';
import { PersistGate } from '#/app/PersistGate';
import { WaterMark } from '#/app/WaterMark';
import { notePress } from '#/components/overlay/lastPress';
import { OverlayHost } from '#/components/overlay/overlayHost';
import { AboveKeyboard } from '#/components/page/AboveKeyboard';
import { GestureRoot } from '#/components/page/GestureRoot';
import { AsyncIntlProvider } from '#/components/session/AsyncIntlProvider';
import { fonts } from '#/components/text/Icon';
import { COLUMN } from '#/components/theme/appWindow';
import { ReaderField } from '#/devices/scanner/ReaderField';
import { scannerService } from '#/devices/scanner/scannerService';
import { sentryLog } from '#/services/diagnostics/crashReport';
import { appActive, appHide, appUnmount } from '#/services/session/appActions';
import { closeSQLite } from '#/trade/stock/count/database';

type Store = ReturnType<typeof createAppStore>['store'];

/** Dispatches when the app comes to the foreground and when it leaves it. */
function followAppState(store: Store): () => void {
  let last = AppState.currentState;
  const subscription = AppState.addEventListener('change', (next) => {
    if (next === 'active' && last !== 'active') store.dispatch(appActive());
    else if (next === 'background') store.dispatch(appHide());
    last = next;
  });
  return () => subscription.remove();
}

export function App({ store, persistor }: ReturnType<typeof createAppStore>) {
  useFonts(fonts);

  useEffect(() => {
    const unfollow = followAppState(store);
    scannerService.register();
    return () => {
      scannerService.release();
      store.dispatch(appUnmount());
      void closeSQLite();
      unfollow();
      sentryLog('APP_UNMOUNT');
    };
  }, [store]);

  return (
    <SafeAreaProvider style={styles.surroundings}>
      <StatusBar style="light" />
      <Provider store={store}>
        <GestureRoot onStartShouldSetResponderCapture={notePress} style={styles.column}>
          <AsyncIntlProvider restored={persistor.restored}>
            <PersistGate persistor={persistor}>
              <AboveKeyboard>
                <NotStoredMark>
                  <View style={styles.screens}>
                    <Navigator />
                    <WaterMark />
                  </View>
                </NotStoredMark>
                <OverlayHost />
              </AboveKeyboard>
              <ReaderField />
            </PersistGate>
          </AsyncIntlProvider>
        </GestureRoot>
      </Provider>
    </SafeAreaProvider>
  );
}

const styles = StyleSheet.create({
  // Only visible beside the column, in a browser window wider than a phone.
  surroundings: { flex: 1, alignItems: 'center', backgroundColor: '#e4e9e6' },
  column: {
    flex: 1,
    width: '100%',
    maxWidth: Platform.OS === 'web' ? COLUMN : undefined,
    backgroundColor: '#fff',
    overflow: 'hidden',
  },
  screens: { flex: 1 },
});
