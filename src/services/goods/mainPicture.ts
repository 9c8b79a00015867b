import type { GoodsImage } from '#/services/goods/records';

/** The address of the picture that stands for the goods: the one marked so, or the first. */
export const mainPicture = (
  images: readonly Pick<GoodsImage, 'posImageUrl' | 'posImageDefault'>[] | null | undefined,
): string | undefined => (images?.find(({ posImageDefault }) => posImageDefault) ?? images?.[0])?.posImageUrl;
