import { type Ref, useImperativeHandle, useRef } from 'react';
import { StyleSheet } from 'react-native';
import { WebView } from 'react-native-webview';
import { isFrom } from '#/services/platform/webAddress';

export interface PageFrameHandle {
  /** Sends a "message" event to the page, if that still has the origin of the address. */
  post: (text: string) => void;
  reload: () => void;
  /** Goes one step back within the page. Returns false when there is none, and always in browsers. */
  goBack: () => boolean;
}

export interface PageFrameProps {
  ref?: Ref<PageFrameHandle>;
  address: URL;
  /** The name of the page for screen readers. */
  title: string;
  /** Called when the page has loaded or failed to load. */
  onLoadEnd: () => void;
  /** Receives messages of pages with the origin of the address. Others are ignored. */
  onMessage?: (text: string) => void;
}

/** Returns whether foreign pages can be shown inside the app. */
export const canFrame = (): boolean => true;

/** The script runs in the page shown at that time, so it checks the origin itself. */
const delivery = (origin: string, text: string): string =>
  `if(location.origin===${JSON.stringify(origin)})` +
  `window.dispatchEvent(new MessageEvent('message',{data:${JSON.stringify(text)}}));true`;

export function PageFrame({ ref, address, onLoadEnd, onMessage }: PageFrameProps) {
  const { href, origin } = address;
  const view = useRef<WebView>(null);
  const hasHistory = useRef(false);
  useImperativeHandle(ref, () => ({
    post: (text) => view.current?.injectJavaScript(delivery(origin, text)),
    reload: () => view.current?.reload(),
    goBack: () => {
      if (hasHistory.current) view.current?.goBack();
      return hasHistory.current;
    },
  }));
  return (
    <WebView
      ref={view}
      source={{ uri: href }}
      mixedContentMode="compatibility"
      setSupportMultipleWindows={false}
      onNavigationStateChange={({ canGoBack }) => {
        hasHistory.current = canGoBack;
      }}
      onLoadEnd={onLoadEnd}
      // The address of a message is that of the page or frame that posted it.
      onMessage={onMessage && (({ nativeEvent: { url, data } }) => isFrom(origin, url) && onMessage(data))}
      style={styles.page}
    />
  );
}

// With full opacity Android draws the page with artefacts on neighbouring screens.
const styles = StyleSheet.create({ page: { flex: 1, opacity: 0.99 } });
