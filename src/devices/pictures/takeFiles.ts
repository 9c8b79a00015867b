import { ImageManipulator, SaveFormat } from 'expo-image-manipulator';
import {
  type ImagePickerAsset,
  type ImagePickerOptions,
  launchCameraAsync,
  launchImageLibraryAsync,
  requestCameraPermissionsAsync,
  UIImagePickerPreferredAssetRepresentationMode,
  VideoExportPreset,
} from 'expo-image-picker';
import { fileSize } from '#/devices/pictures/fileSize';
import { fitting, middle, type Size } from '#/devices/pictures/fitting';
import { $t } from '#/services/text/intl';

/** A taken or chosen picture or film. */
export interface PickedFile {
  /** Its address on the device. */
  path: string;
  /** In bytes. */
  size: number;
  width: number;
  height: number;
  mime: string;
  /** The name of a film on the device, and its length in milliseconds. */
  name?: string;
  duration?: number;
}

/** Formats that every device can show. Other pictures are converted to JPEG. */
const KEPT = ['image/jpeg', 'image/png', 'image/gif', 'image/bmp'];

async function pictureOf(asset: ImagePickerAsset, cropTo?: Size): Promise<PickedFile> {
  const { uri, width, height, mimeType = 'image/jpeg' } = asset;
  const size = cropTo ?? fitting(asset);
  if (size.width === width && size.height === height && KEPT.includes(mimeType))
    return { path: uri, size: asset.fileSize ?? (await fileSize(uri)), width, height, mime: mimeType };

  const work = ImageManipulator.manipulate(uri);
  if (cropTo) work.crop(middle(asset, cropTo));
  work.resize(size);
  // JPEG would show the transparent parts of a PNG in black.
  const format = mimeType === 'image/png' ? SaveFormat.PNG : SaveFormat.JPEG;
  const made = await (await work.renderAsync()).saveAsync({ format, compress: 0.8 });
  return { path: made.uri, size: await fileSize(made.uri), ...size, mime: `image/${format}` };
}

async function filmOf(asset: ImagePickerAsset): Promise<PickedFile> {
  const { uri, width, height, mimeType = 'video/mp4', fileName, duration } = asset;
  const size = asset.fileSize ?? (await fileSize(uri));
  return {
    path: uri,
    size,
    width,
    height,
    mime: mimeType,
    name: fileName ?? undefined,
    duration: duration ?? undefined,
  };
}

/** Opens the camera. On iPhones the app has to ask for permission first. */
async function takeWith(options: ImagePickerOptions): Promise<ImagePickerAsset[]> {
  if (!(await requestCameraPermissionsAsync()).granted) throw new Error($t({ defaultMessage: '请开启相机权限' }));
  return (await launchCameraAsync(options)).assets ?? [];
}

export interface Crop extends Partial<Size> {
  cropping?: boolean;
}

/** Returns a photo from the camera, or an empty list if the user leaves it. */
export async function takePhoto({ cropping = false, width, height }: Crop): Promise<PickedFile[]> {
  const cropTo = cropping && width && height ? { width, height } : undefined;
  const assets = await takeWith({
    mediaTypes: ['images'],
    allowsEditing: cropping,
    aspect: cropTo && [cropTo.width, cropTo.height],
  });
  return Promise.all(assets.map((asset) => pictureOf(asset, cropTo)));
}

/** Returns a film from the camera, or an empty list if the user leaves it. */
export async function takeFilm(): Promise<PickedFile[]> {
  return Promise.all((await takeWith({ mediaTypes: ['videos'] })).map(filmOf));
}

/** Returns pictures from the album, and films if the options allow them. */
export async function chooseFromAlbum(options: ImagePickerOptions): Promise<PickedFile[]> {
  const { assets } = await launchImageLibraryAsync({
    allowsMultipleSelection: true,
    orderedSelection: true,
    preferredAssetRepresentationMode: UIImagePickerPreferredAssetRepresentationMode.Compatible,
    videoExportPreset: VideoExportPreset.HighestQuality,
    ...options,
  });
  return Promise.all((assets ?? []).map((asset) => (asset.type === 'video' ? filmOf(asset) : pictureOf(asset))));
}
