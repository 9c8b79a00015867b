import { extensionOf } from '#/devices/pictures/fileKinds';
import type { PickedFile } from '#/devices/pictures/takeFiles';
import { fileForm } from '#/services/http/fileForm';
import { send } from '#/services/http/wire';
import { getOSSSignature, uploadMallImages } from '#/services/mall/zorvaneMallService';
import { $t } from '#/services/text/intl';

type OnProgress = (share: number) => void;

const nameFor = (mime: string): string => `${Date.now()}.${extensionOf(mime)}`;

/** Uploads a picture, and returns its address. */
export async function storePicture({ path, mime, size }: PickedFile, onProgress: OnProgress): Promise<string> {
  const files = [{ uri: path, name: nameFor(mime), type: mime, size }];
  const [address] = await uploadMallImages({ files, onProgress });
  if (!address) throw new Error($t({ defaultMessage: '图片上传失败，请重试' }));
  return address;
}

/**
 * Uploads a film to the object storage of another company, without any data of the user. The content type is set by the
 * HTTP client, as it names the boundary of the parts.
 */
export async function storeFilm(file: PickedFile, onProgress: OnProgress): Promise<string> {
  const made = nameFor(file.mime);
  const name = file.name ?? made;
  const signed = await getOSSSignature({ file_name: name });
  const address = `${signed.host}/${signed.dir}`;
  const fields = {
    key: signed.dir,
    OSSAccessKeyId: signed.access_id,
    policy: signed.policy,
    Signature: signed.signature,
    success_action_status: '200',
    'x:url': address,
    'x:merchant_id': signed.merchant_id,
    'x:company_id': signed.company_id,
    'x:name': name,
    'x:folder_id': '',
    'x:cover_url': '',
    'x:cover_size': '',
    size: file.size,
    'x:duration': file.duration ?? '',
  };
  const body = await fileForm(fields, 'file', [{ uri: file.path, name: made, type: file.mime }]);
  const headers = { Accept: 'application/json' };
  const { status } = await send({ method: 'POST', url: signed.host, headers, body, onProgress });
  if (status < 200 || status > 299) throw new Error($t({ defaultMessage: '视频上传失败，请重试' }));
  return address;
}
