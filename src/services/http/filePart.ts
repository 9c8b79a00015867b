import { fetchFile } from '#/services/http/fetchFile';
import type { FilePart } from '#/services/http/fileForm';
import { $t } from '#/services/text/intl';

/** Browsers put the content into the form. After a reload of the page they can't read a chosen file any more. */
export async function filePart({ uri, name, type }: FilePart): Promise<Blob> {
  const found = await fetchFile(uri).catch(() => undefined);
  if (!found?.ok) throw new Error($t({ defaultMessage: '图片已失效，请移除后重新添加' }));
  return new File([await found.blob()], name, { type });
}
