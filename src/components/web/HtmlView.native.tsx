import { Linking, Platform, StyleSheet } from 'react-native';
import { WebView, type WebViewProps } from 'react-native-webview';

export interface HtmlViewProps extends Omit<WebViewProps, 'source' | 'style' | 'onMessage'> {
  /** A whole page. */
  html: string;
  /** Hears what the page's own script posts. Without it no script runs. */
  onMessage?: (message: string) => void;
}

/** A link opens in the phone's browser: the page itself has no way back. */
export const openLinksOutside: WebViewProps['onShouldStartLoadWithRequest'] = ({ url, isTopFrame }) => {
  const leaves = isTopFrame !== false && /^https?:/i.test(url);
  if (leaves) Linking.openURL(url).catch((error) => console.warn(error));
  return !leaves;
};

export function HtmlView({ html, onMessage, ...rest }: HtmlViewProps) {
  return (
    <WebView
      setSupportMultipleWindows={false}
      onShouldStartLoadWithRequest={openLinksOutside}
      {...rest}
      source={{ html, baseUrl: Platform.OS === 'android' ? '' : undefined }}
      javaScriptEnabled={!!onMessage}
      onMessage={onMessage && (({ nativeEvent }) => onMessage(nativeEvent.data))}
      style={styles.page}
    />
  );
}

// Android draws a page that is not quite opaque without tearing the screens around it.
const styles = StyleSheet.create({
  page: { flex: 1, minHeight: 200, backgroundColor: 'transparent', opacity: 0.99 },
});
