import { Linking, Platform, StyleSheet } from 'react-native';
import { WebView, type WebViewProps } from 'react-native-webview';

export interface HtmlViewProps extends Omit<WebViewProps, 'source' | 'style' | 'onMessage'> {
  /** A whole page. */
  html: string;
  /** Receives the messages of the page's own script. Without it scripts are disabled. */
  onMessage?: (message: string) => void;
}

/** Opens links in the phone's browser, because the view has no back button. */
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

// With full opacity Android draws the page with artefacts on neighbouring screens.
const styles = StyleSheet.create({
  page: { flex: 1, minHeight: 200, backgroundColor: 'transparent', opacity: 0.99 },
});
