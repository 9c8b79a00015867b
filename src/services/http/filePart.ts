import type { FilePart } from '#/services/http/fileForm';

/** A browser puts the content into the form. */
export async function filePart({ uri, name, type }: FilePart): Promise<Blob> {
  const content = await (await fetch(uri)).blob();
  return new File([content], name, { type });
}
