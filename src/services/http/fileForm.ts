import { Platform } from 'react-native';

/** A file on the device, as a form carries it. */
export interface FilePart {
  uri: string;
  name: string;
  type: string;
}

/** Phones read the file by its address when the form is sent; a browser puts its content in. */
async function part({ uri, name, type }: FilePart): Promise<Blob> {
  if (Platform.OS !== 'web') return { uri, name, type } as unknown as Blob;
  const content = await (await fetch(uri)).blob();
  return new File([content], name, { type });
}

/** A multipart form of plain fields, in their order, followed by files of one name. */
export async function fileForm(
  fields: Record<string, string | number | undefined>,
  name: string,
  files: FilePart[],
): Promise<FormData> {
  const form = new FormData();
  for (const [field, value] of Object.entries(fields)) if (value !== undefined) form.append(field, String(value));
  for (const file of files) form.append(name, await part(file));
  return form;
}
