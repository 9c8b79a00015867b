import type { GoodsImage } from '#/services/goods/records';

/** Returns the address of the goods' main picture: the one marked so, or the first. */
export const mainPicture = (
  images: readonly Pick<GoodsImage, 'posImageUrl' | 'posImageDefault'>[] | null | undefined,
): string | undefined => (images?.find(({ posImageDefault }) => posImageDefault) ?? images?.[0])?.posImageUrl;
