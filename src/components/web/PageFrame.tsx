import { useEffect, useImperativeHandle, useRef } from 'react';
import { rememberHistory } from '#/components/web/frameHistory';
import type { PageFrameProps } from '#/components/web/PageFrame.native';
import { useFrameMessages } from '#/components/web/useFrameMessages';

/**
 * The app's page is cross-origin isolated, which its database needs. Such a page may only contain frames that are
 * loaded without cookies.
 */
const WITHOUT_COOKIES = { credentialless: '' };

/** The page keeps its origin and may do what web apps do, except replace the app. */
const SANDBOX =
  'allow-scripts allow-same-origin allow-forms allow-modals allow-downloads allow-popups allow-popups-to-escape-sandbox';

export const canFrame = (): boolean =>
  !globalThis.crossOriginIsolated || 'credentialless' in HTMLIFrameElement.prototype;

export function PageFrame({ ref, address, title, onLoadEnd, onMessage }: PageFrameProps) {
  const { href, origin } = address;
  const frame = useRef<HTMLIFrameElement>(null);
  useImperativeHandle(ref, () => ({
    post: (text) => frame.current?.contentWindow?.postMessage(text, origin),
    reload: () => {
      if (frame.current) frame.current.src = href;
    },
    // The browser's own back button steps through the frame's pages.
    goBack: () => false,
  }));

  useFrameMessages(frame, (text, sender) => {
    if (sender === origin) onMessage?.(text);
  });

  useEffect(() => {
    const tidyUp = rememberHistory();
    return () => void tidyUp();
  }, []);

  return (
    <iframe
      {...WITHOUT_COOKIES}
      ref={frame}
      title={title}
      src={href}
      sandbox={SANDBOX}
      onLoad={onLoadEnd}
      style={{ flex: 1, width: '100%', border: 0, backgroundColor: '#fff' }}
    />
  );
}
