import type { MallMedia } from '#/trade/mall/media/uploads';

/** A field that keeps the address of a picture alone. While it is edited it holds the picture, which may be on its way. */
export type PictureText = string | MallMedia | null | undefined;

export const pictureIn = (field: PictureText): MallMedia | null =>
  typeof field === 'string' ? (field ? { url: field } : null) : (field ?? null);

/** What is sent, once the picture is stored. */
export const addressIn = (field: PictureText): string | null | undefined =>
  typeof field === 'object' ? (field?.url ?? null) : field;
