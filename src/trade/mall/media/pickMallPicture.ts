import { pickFrom } from '#/components/picker/pickFrom';
import type { MallMedia } from '#/trade/mall/media/uploads';

/** Lets the user pick a stored picture, of the company's material library or of the mall's online gallery. */
export const pickMallPicture = async (from: 'library' | 'gallery'): Promise<MallMedia | undefined> => {
  const type = from === 'gallery' ? 'internal' : undefined;
  const picked = await pickFrom<[MallMedia[]]>('zorvane/group-solitaire-v2/zorvane-media', { type });
  return picked?.[0][0];
};
