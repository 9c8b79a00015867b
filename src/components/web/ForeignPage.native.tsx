import { type Ref, useImperativeHandle, useRef } from 'react';
import { Platform } from 'react-native';
import { WebView } from 'react-native-webview';
import { openLinksOutside } from '#/components/web/HtmlView.native';

export interface ForeignPageHandle {
  /** Sends a "message" event to the page. */
  post: (text: string) => void;
}

export interface ForeignPageProps {
  ref?: Ref<ForeignPageHandle>;
  /** A whole page. It may load foreign scripts; values in its own scripts are written with `scriptValue`. */
  html: string;
  /** The name of the page for screen readers. */
  title: string;
  /** Receives the texts that the page sends with `ReactNativeWebView.postMessage(text)`, in browsers, too. */
  onMessage?: (text: string) => void;
}

const delivery = (text: string): string =>
  `window.dispatchEvent(new MessageEvent('message',{data:${JSON.stringify(text)}}));true`;

/** A page of the app that runs foreign scripts, such as a map. It can't read the app's storage. */
export function ForeignPage({ ref, html, onMessage }: ForeignPageProps) {
  const view = useRef<WebView>(null);
  useImperativeHandle(ref, () => ({ post: (text) => view.current?.injectJavaScript(delivery(text)) }));
  return (
    <WebView
      ref={view}
      source={{ html, baseUrl: Platform.OS === 'android' ? '' : undefined }}
      setSupportMultipleWindows={false}
      onShouldStartLoadWithRequest={openLinksOutside}
      onMessage={onMessage && (({ nativeEvent }) => onMessage(nativeEvent.data))}
      // With full opacity Android draws the page with artefacts on neighbouring screens.
      style={{ flex: 1, opacity: 0.99 }}
    />
  );
}
