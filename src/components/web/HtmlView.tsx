import { useEffect, useEffectEvent, useRef } from 'react';
import type { HtmlViewProps } from '#/components/web/HtmlView.native';

/** The page has an origin of its own here, so nothing in it can reach what the app has stored. */
const SANDBOX = 'allow-popups allow-popups-to-escape-sandbox';

export function HtmlView({ html, onMessage }: HtmlViewProps) {
  const frame = useRef<HTMLIFrameElement>(null);
  const hear = useEffectEvent(({ source, data }: MessageEvent) => {
    if (source && source === frame.current?.contentWindow && typeof data === 'string') onMessage?.(data);
  });
  useEffect(() => {
    const listen = (event: MessageEvent) => hear(event);
    window.addEventListener('message', listen);
    return () => window.removeEventListener('message', listen);
  }, []);

  return (
    <iframe
      // A frame that changes its page adds a step to the browser's back button; a new frame doesn't.
      key={html}
      ref={frame}
      title="内容"
      srcDoc={html}
      sandbox={onMessage ? `${SANDBOX} allow-scripts` : SANDBOX}
      style={{ flex: 1, width: '100%', minHeight: 200, border: 0 }}
    />
  );
}
