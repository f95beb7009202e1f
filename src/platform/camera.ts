import {
  Camera,
  CameraDirection,
  CameraErrorCode,
  EncodingType,
  MediaTypeSelection,
} from '@capacitor/camera';
import { Capacitor } from '@capacitor/core';
import { fetchBytes } from '#/platform/files';
import { fitJpeg } from '#/platform/images';
import { pickFile } from '#/platform/pickFile';

interface PhotoLimits {
  /** The photo is scaled down to fit in a square of this side. */
  maxSide: number;
  /** Up to 100. */
  quality: number;
}

/** An upright JPEG, or why there is none. After "cancelled" nothing is said. */
export type PhotoOutcome = Uint8Array<ArrayBuffer> | 'cancelled' | 'refused' | 'failed';

export function takePhoto(limits: PhotoLimits): Promise<PhotoOutcome> {
  if (!Capacitor.isNativePlatform()) return photoFromBrowser(limits, 'environment');
  return photoFromPhone(limits, async (settings) => {
    const photo = await Camera.takePhoto({
      ...settings,
      encodingType: EncodingType.JPEG,
      cameraDirection: CameraDirection.Rear,
    });
    return photo.webPath;
  });
}

export function choosePhoto(limits: PhotoLimits): Promise<PhotoOutcome> {
  if (!Capacitor.isNativePlatform()) return photoFromBrowser(limits);
  return photoFromPhone(limits, async (settings) => {
    const chosen = await Camera.chooseFromGallery({ ...settings, mediaType: MediaTypeSelection.Photo });
    return chosen.results[0]?.webPath;
  });
}

async function photoFromBrowser(limits: PhotoLimits, capture?: 'environment'): Promise<PhotoOutcome> {
  const file = await pickFile({ accept: 'image/*', capture });
  if (!file) return 'cancelled';
  return fitJpeg(file, limits.maxSide, limits.quality).catch(() => 'failed' as const);
}

const settingsFor = ({ maxSide, quality }: PhotoLimits) => ({
  quality,
  targetWidth: maxSide,
  targetHeight: maxSide,
  correctOrientation: true,
});

async function photoFromPhone(
  limits: PhotoLimits,
  open: (settings: ReturnType<typeof settingsFor>) => Promise<string | undefined>,
): Promise<PhotoOutcome> {
  try {
    const path = await open(settingsFor(limits));
    if (!path) return 'cancelled';
    const bytes = await fetchBytes(path);
    // The gallery may also hand over other kinds of pictures.
    return isJpeg(bytes) ? bytes : await fitJpeg(new Blob([bytes]), limits.maxSide, limits.quality);
  } catch (error) {
    return outcomeOf(error);
  }
}

const isJpeg = (bytes: Uint8Array) => bytes[0] === 0xff && bytes[1] === 0xd8;

export function outcomeOf(error: unknown): 'cancelled' | 'refused' | 'failed' {
  switch ((error as { code?: string }).code) {
    case CameraErrorCode.TakePhotoCancelled:
    case CameraErrorCode.ChooseMediaCancelled:
      return 'cancelled';
    case CameraErrorCode.CameraPermissionDenied:
      return 'refused';
    default:
      console.warn('Camera failed:', error);
      return 'failed';
  }
}
