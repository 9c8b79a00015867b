import { useEffect, useEffectEvent, useImperativeHandle, useRef } from 'react';
import { rememberHistory } from '#/components/web/frameHistory';
import type { PageFrameProps } from '#/components/web/PageFrame.native';

/**
 * The app's pages are set apart from all others, for its database. Such a page may hold frames only when these come
 * without the cookies that the browser has for them.
 */
const WITHOUT_COOKIES = { credentialless: '' };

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

  const hear = useEffectEvent(({ source, origin: sender, data }: MessageEvent) => {
    if (source && source === frame.current?.contentWindow && sender === origin && typeof data === 'string')
      onMessage?.(data);
  });
  useEffect(() => {
    const listen = (event: MessageEvent) => hear(event);
    window.addEventListener('message', listen);
    return () => window.removeEventListener('message', listen);
  }, []);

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
      onLoad={onLoadEnd}
      style={{ flex: 1, width: '100%', border: 0, backgroundColor: '#fff' }}
    />
  );
}
