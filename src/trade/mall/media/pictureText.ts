import type { MallMedia } from '#/trade/mall/media/uploads';

/** A field that stores only the address of a picture. Its editor holds the picture, which may still be uploading. */
export type PictureText = string | MallMedia | null | undefined;

export const pictureIn = (field: PictureText): MallMedia | null =>
  typeof field === 'string' ? (field ? { url: field } : null) : (field ?? null);

/** Returns the address to send, once the picture is stored. */
export const addressIn = (field: PictureText): string | null | undefined =>
  typeof field === 'object' ? (field?.url ?? null) : field;
