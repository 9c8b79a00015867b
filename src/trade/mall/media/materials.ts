import { $t } from '#/services/text/intl';
import { mentions } from '#/services/text/mentions';
import {
  type MaterialFolder,
  zorvaneMediaFolderList,
  zorvaneMediaInternalFind,
  zorvaneMediaPage,
} from '#/trade/mall/media/zorvaneMediaService';

/** A folder, a picture, or the way back to the folder above. */
export interface MaterialEntry {
  id: number;
  name: string;
  /** Folders have none. */
  url?: string;
  isBack?: boolean;
}

export interface MaterialQuery {
  page: number;
  keywords: string;
  /** The top folder unless given. */
  folder?: number;
}

/** Finds the entries of one page. An empty page is the last. */
export type FindMaterials = (query: MaterialQuery) => Promise<MaterialEntry[]>;

const PAGE = 30;

const folderCell = ({ id, name }: MaterialFolder): MaterialEntry => ({ id, name });
const below = (folders: readonly MaterialFolder[], id: number | undefined): MaterialFolder[] =>
  folders.filter(({ parent_id }) => id !== undefined && parent_id === id);

/** Returns the entry that leads to the folder above. */
function wayBack(folders: readonly MaterialFolder[], folder: number | undefined): MaterialEntry[] {
  const parent = folders.find(({ id }) => id === folder)?.parent_id;
  return parent ? [{ id: parent, name: $t({ defaultMessage: '返回上一层' }), isBack: true }] : [];
}

/** Reads the whole online gallery for the first page, and returns it page by page. */
export function galleryOfMall(): FindMaterials {
  let whole: ReturnType<typeof zorvaneMediaInternalFind> | undefined;
  return async ({ page, keywords, folder }) => {
    if (page === 1) whole = zorvaneMediaInternalFind();
    const { folders = [], resources = [] } = await whole!;
    const shown = folder ?? folders.find(({ parent_id }) => !parent_id)?.id;
    const found = resources.filter(({ folder_id, name }) =>
      keywords ? mentions(keywords, name) : folder_id === shown,
    );
    const pictures = found.slice((page - 1) * PAGE, page * PAGE).map(({ id, name, url }) => ({ id, name, url }));
    if (keywords || page > 1) return pictures;
    return [...wayBack(folders, folder), ...below(folders, shown).map(folderCell), ...pictures];
  };
}

/** The company's own pictures. A search goes through all folders. */
export function libraryOfCompany(): FindMaterials {
  let folders: MaterialFolder[] | undefined;
  return async ({ page, keywords, folder }) => {
    folders ??= await zorvaneMediaFolderList();
    const known = folders;
    const shown = folder ?? known.find(({ name, parent_id }) => name === '根目录' && !parent_id)?.id;
    const content = await zorvaneMediaPage({
      folder_id: keywords ? undefined : shown,
      folder_or_resource_name: keywords,
      page_number: page,
      page_size: PAGE,
    });
    // Leaves out folders that are already shown at the front. A search only finds pictures.
    const entries = content.flatMap(({ id, name, url, is_folder }) =>
      is_folder && (keywords || known.some((each) => each.id === id))
        ? []
        : [{ id, name, url: is_folder ? undefined : url }],
    );
    if (keywords || page > 1) return entries;
    const inside = below(known, shown).sort((a, b) => b.id - a.id);
    return [...wayBack(known, folder), ...inside.map(folderCell), ...entries];
  };
}
