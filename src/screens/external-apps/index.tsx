import { useIsFocused } from '@react-navigation/native';
import { StatusBar } from 'expo-status-bar';
import { useEffect, useRef, useState } from 'react';
import { AppState, Linking } from 'react-native';
import { useBackHandler } from '#/components/hooks/useBackHandler';
import { mayScan } from '#/components/media/CameraScanner';
import { choose } from '#/components/overlay/ask';
import { Page } from '#/components/page/Page';
import { pickFrom } from '#/components/picker/pickFrom';
import { OutsidePage } from '#/components/web/OutsidePage';
import type { PageFrameHandle } from '#/components/web/PageFrame.native';
import { type Capsule, handleMessage, type Surroundings } from '#/screens/external-apps/bridge';
import { CapsuleButtons } from '#/screens/external-apps/CapsuleButtons';
import { EdgeSwipe } from '#/screens/external-apps/EdgeSwipe';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { Subject } from '#/services/platform/followers';
import { isFrom, webAddress } from '#/services/platform/webAddress';
import { useSession } from '#/services/session/session';
import { $t } from '#/services/text/intl';

export interface Params {
  name?: string;
  url: string;
  /** Any data for the page. */
  payload?: unknown;
  /** Receives the next action that the page sends. */
  action?: Surroundings['action'];
}

/** Opens the camera over the page. Resolves to undefined if the user returns without a code. */
const scanOver = async (): Promise<string | undefined> =>
  (await mayScan()) ? (await pickFrom<[string]>('common/scan', {}, 'onBarCodeRead'))?.[0] : undefined;

/** Returns a function that calls another one once, when the user returns to the app. */
function useFocusEvents() {
  const [focus] = useState(() => Subject());
  useEffect(() => {
    const subscription = AppState.addEventListener('change', (state) => state === 'active' && focus.next());
    return () => subscription.remove();
  }, [focus]);
  return (act: () => void) => {
    const subscription = focus.subscribe({
      next: () => {
        subscription.unsubscribe();
        act();
      },
    });
  };
}

/** Shows a company's own web app, which may send requests to the app. */
function ExternalApp({ navigation, route }: ScreenProps<Params>) {
  const { name, url, payload, action } = route.params;
  const page = useRef<PageFrameHandle>(null);
  const [capsule, setCapsule] = useState<Capsule>({ visible: true, style: 'dark' });
  const [statusBar, setStatusBar] = useState<Capsule['style']>('dark');
  const isFocused = useIsFocused();
  const onceFocused = useFocusEvents();
  const address = webAddress(url);
  const origin = address?.origin;
  // Addresses that the company hasn't configured are shown, too, but get no data about the user.
  const isConfigured = useSession(
    ({ basicData }) => !!origin && basicData.customApps.some((app) => isFrom(origin, app.url)),
  );

  const leave = () => {
    if (navigation.isFocused()) navigation.goBack();
  };
  const isBackTaken = useBackHandler(() => {
    isBackTaken.current = page.current?.goBack() ?? false;
  });
  const hear = (text: string) =>
    handleMessage(text, {
      post: (answer) => page.current?.post(answer),
      openedWith: { name, payload },
      action,
      isShown: navigation.isFocused,
      scan: scanOver,
      leave,
      navigate: navigation.navigate,
      setStatusBar,
      setCapsule: (change) => setCapsule((current) => ({ ...current, ...change })),
      onceFocused,
    });
  const more = async () => {
    const act = await choose(name ?? '', [
      { label: $t({ defaultMessage: '刷新' }), value: () => page.current?.reload() },
      ...(address
        ? [{ label: $t({ defaultMessage: '在浏览器中打开' }), value: () => void Linking.openURL(address.href) }]
        : []),
    ]);
    act?.();
  };

  return (
    <Page>
      {isFocused && <StatusBar style={statusBar} />}
      <EdgeSwipe onSwipe={() => page.current?.goBack() || leave()}>
        <OutsidePage key={url} ref={page} url={url} title={name ?? ''} onMessage={isConfigured ? hear : undefined} />
      </EdgeSwipe>
      {capsule.visible && <CapsuleButtons style={capsule.style} onMore={more} onClose={leave} />}
    </Page>
  );
}

export const StackScreen = defineScreen<Params>({
  name: 'external-apps/index',
  component: ExternalApp,
  options: { headerShown: false, gestureEnabled: false },
});
