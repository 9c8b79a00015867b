import { delay } from '#/services/platform/delay';

const CAMERA: MediaStreamConstraints = {
  video: { facingMode: 'environment', width: { ideal: 1280 }, height: { ideal: 720 } },
};
/** Between two looks the page has time for everything else. */
const PAUSE = 80;
/** More pixels make no code easier to read. */
const LONGEST = 1600;

/** The pixels of a picture or of what a video shows. */
export function pixelsOf(source: CanvasImageSource, size: { width: number; height: number }): ImageData {
  const scale = Math.min(1, LONGEST / Math.max(size.width, size.height));
  const [width, height] = [Math.round(size.width * scale), Math.round(size.height * scale)];
  const canvas = Object.assign(document.createElement('canvas'), { width, height });
  const context = canvas.getContext('2d', { willReadFrequently: true })!;
  context.drawImage(source, 0, 0, width, height);
  return context.getImageData(0, 0, width, height);
}

/** Shows in a video what the camera sees, and has it looked at again and again until the signal comes. */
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
