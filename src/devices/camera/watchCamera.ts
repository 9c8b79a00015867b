import { delay } from '#/services/platform/delay';

const CAMERA: MediaStreamConstraints = {
  video: { facingMode: 'environment', width: { ideal: 1280 }, height: { ideal: 720 } },
};
/** The pause between two scans, in which the page can do other work. */
const PAUSE = 80;
/** The longest side of a scanned picture. More pixels don't make a code easier to read. */
const LONGEST = 1600;

/** Returns the pixels of a picture or of a video's current frame. */
export function pixelsOf(source: CanvasImageSource, size: { width: number; height: number }): ImageData {
  const scale = Math.min(1, LONGEST / Math.max(size.width, size.height));
  const [width, height] = [Math.round(size.width * scale), Math.round(size.height * scale)];
  const canvas = Object.assign(document.createElement('canvas'), { width, height });
  const context = canvas.getContext('2d', { willReadFrequently: true })!;
  context.drawImage(source, 0, 0, width, height);
  return context.getImageData(0, 0, width, height);
}

/** Shows the camera's picture in a video, and scans it repeatedly until the signal aborts. */
export async function watchCamera(
  video: HTMLVideoElement,
  signal: AbortSignal,
  look: (frame: ImageData) => Promise<void>,
): Promise<void> {
  if (!navigator.mediaDevices) throw new Error('This browser gives no camera to this page.');
  const stream = await navigator.mediaDevices.getUserMedia(CAMERA);
  const stop = () => {
    for (const track of stream.getTracks()) track.stop();
    video.srcObject = null;
  };
  signal.addEventListener('abort', stop);
  if (signal.aborted) return stop();

  video.srcObject = stream;
  while (!signal.aborted) {
    if (video.videoWidth) await look(pixelsOf(video, { width: video.videoWidth, height: video.videoHeight }));
    await delay(PAUSE);
  }
}
