import type { FormRow } from '#/components/form/formRows';
import { editImages } from '#/components/picker/pickers';
import type { DocumentStore } from '#/documents/documentStore';
import type { SavedKind } from '#/documents/savedKind';
import { type GalleryImage, getImages, type ImageKind, updateImages } from '#/services/documents/images';
import { $t } from '#/services/text/intl';

/** A record of money in its editor, with its pictures. */
export interface MoneyState<Edited extends object> {
  record: Edited;
  images: GalleryImage[];
}

/** Saves the pictures after their record, under its number. */
export const savesPictures = <State extends MoneyState<object>>(
  kind: ImageKind,
  about: (record: State['record']) => Parameters<typeof updateImages>[3] = () => ({}),
): Pick<SavedKind<State, unknown>, 'apart' | 'follow'> => ({
  apart: { set: (state) => ({ ...state, images: [] }) },
  follow: (number, { record, images }) => updateImages(kind, number, images, about(record)),
});

/** Returns the record. Throws when it was deleted. */
export async function existing<Edited extends object>(read: Promise<Edited | null | undefined>): Promise<Edited> {
  const record = await read;
  if (!record) throw new Error($t({ defaultMessage: '单据不存在' }));
  return record;
}

/** Completes the record with the values of `blank`. */
const completed = async <Edited extends object>(read: Promise<Edited>, blank: Edited): Promise<Edited> => ({
  ...blank,
  ...(await existing(read)),
});

/** Reads a saved record with its pictures. */
export async function readWithPictures<Edited extends object>(
  kind: ImageKind,
  number: string,
  read: Promise<Edited>,
  blank: Edited,
): Promise<MoneyState<Edited>> {
  const [record, images] = await Promise.all([completed(read, blank), getImages(kind, number)]);
  return { record, images };
}

/** The row of a form that opens the pictures. */
export const picturesRow = <Edited extends object, State extends MoneyState<Edited>>(
  title: string,
  document: DocumentStore<State>,
  images: readonly GalleryImage[],
): FormRow<Edited> => ({
  type: 'link',
  title,
  readable: true,
  text: String(images.filter(({ deleted }) => !deleted).length),
  open: async (editable) => {
    const changed = await editImages({ images: document.get().images, editable });
    if (changed && editable) document.set({ ...document.get(), images: changed });
    return undefined;
  },
});
