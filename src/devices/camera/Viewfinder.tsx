import { useEffect, useEffectEvent, useRef, useState } from 'react';
import { Modal } from '#/components/overlay/Modal';
import { CodeFromPicture } from '#/devices/camera/CodeFromPicture';
import type { ViewfinderProps } from '#/devices/camera/Viewfinder.native';
import { watchCamera } from '#/devices/camera/watchCamera';
import { $t } from '#/services/text/intl';

/** Shows the picture of the rear camera. Without a camera the user can choose a picture of a code. */
export function Viewfinder({ isActive, symbologies, onDetect, onRefused }: ViewfinderProps) {
  const video = useRef<HTMLVideoElement>(null);
  const [isBlind, setBlind] = useState(false);

  const look = useEffectEvent(async (frame: ImageData, signal: AbortSignal) => {
    const { readCode } = await decoder();
    const code = await readCode(frame, symbologies);
    if (code && !signal.aborted) onDetect(code);
  });
  const explain = useEffectEvent((error: unknown) => {
    console.warn(error);
    if (video.current?.srcObject) return Modal.error($t({ defaultMessage: '扫码组件加载失败，请检查网络后重试' }));
    setBlind(true);
    if (error instanceof DOMException && error.name === 'NotAllowedError') onRefused();
  });

  useEffect(() => {
    if (!isActive) return;
    const ending = new AbortController();
    // Loads the decoder while the camera starts. A failure is reported by the first scan.
    decoder()
      .then(({ loadDecoder }) => loadDecoder())
      .catch(() => {});
    watchCamera(video.current!, ending.signal, (frame) => look(frame, ending.signal)).catch(
      (error) => ending.signal.aborted || explain(error),
    );
    return () => ending.abort();
  }, [isActive]);

  if (isBlind) return <CodeFromPicture symbologies={symbologies} onDetect={onDetect} />;
  return <video ref={video} autoPlay playsInline muted style={cover} />;
}

/** Loaded separately, as the decoder is large and only needed here. */
const decoder = () => import('#/devices/camera/readCodes');

const cover = { position: 'absolute', width: '100%', height: '100%', objectFit: 'cover' } as const;
