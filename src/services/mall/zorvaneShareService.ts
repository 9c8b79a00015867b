import { type MallEnvelope, mall, whole } from '#/services/mall/mall';

/** Reads the picture of the code that opens a page of the mini-program. */
export const readShareCodeUrlService = mall.post<MallEnvelope<string>, { page: string; query: string }>(
  'share.code.url',
  whole,
);
export const readShareCodeVersionService = mall.get<MallEnvelope<{ version: string }>>('share.code.version', whole);

interface Watermark {
  image_url: string;
  image_width: number;
  image_height: number;
  mode?: string;
  watermark_details: object[];
}
/** Puts marks on a picture, and answers the address of the new one. */
export const resourceWatermark = mall.post<MallEnvelope<string>, Watermark>('resource.watermark', whole);
