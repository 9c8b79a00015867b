import { type Ref, useImperativeHandle, useRef } from 'react';
import { StyleSheet } from 'react-native';
import { WebView } from 'react-native-webview';
import { isFrom } from '#/services/platform/webAddress';

export interface PageFrameHandle {
  /** The page hears a "message" event, if it still comes from where the address leads. */
  post: (text: string) => void;
  reload: () => void;
  /** One step back within the page; false when there is none, or when only the browser could tell. */
  goBack: () => boolean;
}

export interface PageFrameProps {
  ref?: Ref<PageFrameHandle>;
  address: URL;
  /** Names the page to those who can't see it. */
  title: string;
  /** The page is there, or won't come. */
  onLoadEnd: () => void;
  /** Hears what is posted by pages that come from where the address leads, and by no others. */
  onMessage?: (text: string) => void;
}

/** Whether pages of others can be shown within the app. */
export const canFrame = (): boolean => true;

/** Runs in whatever page is shown by then, so it looks for itself where that one comes from. */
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

// Android draws a page that is not quite opaque without tearing the screens around it.
const styles = StyleSheet.create({ page: { flex: 1, opacity: 0.99 } });
