import { useImperativeHandle, useRef } from 'react';
import type { ForeignPageProps } from '#/components/web/ForeignPage.native';
import { useFrameMessages } from '#/components/web/useFrameMessages';

export type { ForeignPageHandle } from '#/components/web/ForeignPage.native';

/** The site's policy forbids scripts of others, so the page is written into one with a policy of its own. */
const ADDRESS = '/foreign/page.html';

const Frame = ({ ref, html, title, onMessage }: ForeignPageProps) => {
  const frame = useRef<HTMLIFrameElement>(null);
  const isWritten = useRef(false);
  // The sandbox gives the page an origin without a name, which only "*" reaches.
  const post = (text: string) => frame.current?.contentWindow?.postMessage(text, '*');
  // What comes first is taken for the page itself.
  useImperativeHandle(ref, () => ({ post: (text) => void (isWritten.current && post(text)) }));
  useFrameMessages(frame, onMessage);

  // The written page loads once more.
  const write = () => {
    if (!isWritten.current) post(html);
    isWritten.current = true;
  };
  return (
    <iframe
      ref={frame}
      title={title}
      src={ADDRESS}
      sandbox="allow-scripts allow-popups allow-popups-to-escape-sandbox"
      onLoad={write}
      style={{ flex: 1, width: '100%', border: 0 }}
    />
  );
};

export const ForeignPage = (props: ForeignPageProps) => <Frame key={props.html} {...props} />;
