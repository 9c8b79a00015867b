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
import { during } from '#/components/overlay/during';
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
  // Browsers give a file that they can't show no size. Converting it fails, so it is refused.
  if (width && size.width === width && size.height === height && KEPT.includes(mimeType))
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

/**
 * Reads files of the device one by one, as a phone's memory doesn't hold many large photos at once. The cover keeps the
 * user from confirming before they are in the list.
 */
async function readAll(
  assets: readonly ImagePickerAsset[],
  read: (asset: ImagePickerAsset) => Promise<PickedFile>,
): Promise<PickedFile[]> {
  const files: PickedFile[] = [];
  const reading = async () => {
    for (const asset of assets) files.push(await read(asset));
  };
  if (assets.length) await during($t({ defaultMessage: '请稍等' }), reading());
  return files;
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
  return readAll(assets, (asset) => pictureOf(asset, cropTo));
}

/** Returns a film from the camera, or an empty list if the user leaves it. */
export async function takeFilm(): Promise<PickedFile[]> {
  return readAll(await takeWith({ mediaTypes: ['videos'] }), filmOf);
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
  return readAll(assets ?? [], (asset) => (asset.type === 'video' ? filmOf(asset) : pictureOf(asset)));
}
