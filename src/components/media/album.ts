import { fetchFile } from '#/services/http/fetchFile';

/** Browsers have no album. They download the picture, which needs no permission. */
export const hasAlbum = (): boolean => true;
export const mayUseAlbum = async (): Promise<boolean> => true;

export async function addToAlbum(url: string): Promise<void> {
  const response = await fetchFile(url);
  if (!response.ok) throw new Error(`${url}: ${response.status}`);
  const picture = await response.blob();
  const address = URL.createObjectURL(picture);
  // Some programs refuse a picture whose name says another format.
  const [, format = 'png'] = /^image\/(\w+)/.exec(picture.type) ?? [];
  const link = Object.assign(document.createElement('a'), { href: address, download: `${Date.now()}.${format}` });
  link.click();
  // The browser reads the file after this function has returned.
  setTimeout(() => URL.revokeObjectURL(address), 60_000);
}
