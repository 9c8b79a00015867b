import { useRef } from 'react';
import type { HtmlViewProps } from '#/components/web/HtmlView.native';
import { useFrameMessages } from '#/components/web/useFrameMessages';

/** The page has an origin of its own here, so nothing in it can reach what the app has stored. */
const SANDBOX = 'allow-popups allow-popups-to-escape-sandbox';

export function HtmlView({ html, onMessage }: HtmlViewProps) {
  const frame = useRef<HTMLIFrameElement>(null);
  useFrameMessages(frame, onMessage);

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
