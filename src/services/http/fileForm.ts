import { filePart } from '#/services/http/filePart';

/** A file on the device, as a form carries it. */
export interface FilePart {
  uri: string;
  name: string;
  type: string;
}

/** A multipart form of plain fields, in their order, followed by files of one name. */
export async function fileForm(
  fields: Record<string, string | number | undefined>,
  name: string,
  files: FilePart[],
): Promise<FormData> {
  const form = new FormData();
  for (const [field, value] of Object.entries(fields)) if (value !== undefined) form.append(field, String(value));
  for (const file of files) form.append(name, await filePart(file));
  return form;
}
