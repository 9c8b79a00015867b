import { type Ref, useImperativeHandle, useRef } from 'react';
import { WebView } from 'react-native-webview';

export interface ScriptedPageHandle {
  /** Runs a script in the page that is shown. It answers with `ReactNativeWebView.postMessage(text)`. */
  run: (script: string) => void;
}

export interface ScriptedPageProps {
  ref?: Ref<ScriptedPageHandle>;
  address: URL;
  /** Runs in every page as soon as it has loaded. */
  onLoad: string;
  /** Receives the messages of the page. Any page may send them, so they must be checked. */
  onMessage: (text: string) => void;
}

/** Whether the app can run scripts in foreign pages. */
export const canLookInside = (): boolean => true;

/** A foreign page in which the app runs scripts. */
export function ScriptedPage({ ref, address, onLoad, onMessage }: ScriptedPageProps) {
  const view = useRef<WebView>(null);
  useImperativeHandle(ref, () => ({ run: (script) => view.current?.injectJavaScript(`${script};true`) }));
  return (
    <WebView
      ref={view}
      source={{ uri: address.href }}
      mixedContentMode="compatibility"
      setSupportMultipleWindows={false}
      onLoadEnd={() => view.current?.injectJavaScript(`${onLoad};true`)}
      onMessage={({ nativeEvent }) => onMessage(nativeEvent.data)}
      // With full opacity Android draws the page with artefacts on neighbouring screens.
      style={{ flex: 1, opacity: 0.99 }}
    />
  );
}
