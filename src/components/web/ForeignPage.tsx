import { useImperativeHandle, useRef } from 'react';
import type { ForeignPageProps } from '#/components/web/ForeignPage.native';
import { useFrameMessages } from '#/components/web/useFrameMessages';

export type { ForeignPageHandle } from '#/components/web/ForeignPage.native';

/** The site's policy forbids foreign scripts, so the page is written into an empty one with its own policy. */
const ADDRESS = '/foreign/page.html';

const Frame = ({ ref, html, title, onMessage }: ForeignPageProps) => {
  const frame = useRef<HTMLIFrameElement>(null);
  const isWritten = useRef(false);
  // The sandbox gives the page an opaque origin, which only "*" reaches.
  const post = (text: string) => frame.current?.contentWindow?.postMessage(text, '*');
  // The first message is taken for the page itself, so others are dropped until it is written.
  useImperativeHandle(ref, () => ({ post: (text) => void (isWritten.current && post(text)) }));
  useFrameMessages(frame, onMessage);

  // Writing the page loads it once more.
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
