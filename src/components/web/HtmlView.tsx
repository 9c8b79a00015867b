import { useRef } from 'react';
import type { HtmlViewProps } from '#/components/web/HtmlView.native';
import { useFrameMessages } from '#/components/web/useFrameMessages';
import { $t } from '#/services/text/intl';

/** The sandbox gives the page an origin of its own, so that it can't read the app's storage. */
const SANDBOX = 'allow-popups allow-popups-to-escape-sandbox';

export function HtmlView({ html, onMessage }: HtmlViewProps) {
  const frame = useRef<HTMLIFrameElement>(null);
  useFrameMessages(frame, onMessage);

  return (
    <iframe
      // A new page in the same frame adds an entry to the browser's history. A new frame doesn't.
      key={html}
      ref={frame}
      title={$t({ defaultMessage: '内容' })}
      srcDoc={html}
      sandbox={onMessage ? `${SANDBOX} allow-scripts` : SANDBOX}
      style={{ flex: 1, width: '100%', minHeight: 200, border: 0 }}
    />
  );
}
