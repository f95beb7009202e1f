import { codeInFrame } from '#/platform/codeInFrame';
import { codeReader } from '#/platform/codeReader';

/** Shows the camera's picture, and reads twice a second what lies in the frame over its middle. */
export async function scanInBrowser(
  video: HTMLVideoElement,
  frame: HTMLElement,
  onCode: (code: string) => void,
): Promise<{ stop: () => Promise<void> }> {
  const reader = await codeReader();
  const stream = await navigator.mediaDevices.getUserMedia({ video: { facingMode: 'environment' } });
  let timer = 0;
  const stop = async () => {
    window.clearInterval(timer);
    for (const track of stream.getTracks()) track.stop();
    video.srcObject = null;
  };
  try {
    video.srcObject = stream;
    await video.play();
  } catch (error) {
    await stop();
    throw error;
  }
  askForSharperPicture(stream);
  timer = window.setInterval(async () => {
    // The corners are told in this picture's pixels: when the answer comes the camera may give a larger one.
    const { videoWidth, videoHeight, clientWidth, clientHeight } = video;
    const codes = await reader.detect(video);
    const code = codeInFrame(codes, { videoWidth, videoHeight, clientWidth, clientHeight }, frame);
    if (code && video.srcObject) onCode(code);
  }, 500);
  return { stop };
}

/**
 * Browsers give 640 × 480 unless asked, where a thin code reads as another number or not at all. Only the width: asked
 * for a height besides, a camera that stands upright cuts its picture.
 */
function askForSharperPicture(stream: MediaStream): void {
  for (const track of stream.getVideoTracks()) {
    track.applyConstraints({ width: { ideal: 1280 } }).catch((error: unknown) => {
      console.error('Kamera daha net görüntü vermedi: ', error);
    });
  }
}
