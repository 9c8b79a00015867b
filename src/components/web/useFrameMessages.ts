import { type RefObject, useEffect, useEffectEvent } from 'react';

/** Receives the texts posted by the frame's page. Messages of other windows are ignored. */
export function useFrameMessages(
  frame: RefObject<HTMLIFrameElement | null>,
  onMessage: ((text: string, origin: string) => void) | undefined,
): void {
  const hear = useEffectEvent(({ source, origin, data }: MessageEvent) => {
    if (source && source === frame.current?.contentWindow && typeof data === 'string') onMessage?.(data, origin);
  });
  useEffect(() => {
    const listen = (event: MessageEvent) => hear(event);
    window.addEventListener('message', listen);
    return () => window.removeEventListener('message', listen);
  }, []);
}
