import { type MallPaging, mall } from '#/services/mall/mall';

export interface MaterialFolder {
  id: number;
  name: string;
  /** Absent for the root. */
  parent_id?: number | null;
}

/** A picture of the online gallery. */
export interface GalleryPicture {
  id: number;
  name: string;
  url: string;
  folder_id: number;
}

/** What lies in a folder of the material library. */
export interface FolderEntry {
  id: number;
  name: string;
  url?: string;
  is_folder: boolean;
}

export const zorvaneMediaFolderList = mall.getList<MaterialFolder>('resource.folder.list', {
  write: () => ({ type: 'IMAGE' }),
});

/** The whole online gallery. */
interface OnlineGallery {
  folders?: MaterialFolder[];
  resources?: GalleryPicture[];
}
export const zorvaneMediaInternalFind = mall.get<OnlineGallery>('resource.internal.find', {
  read: (found = {}) => found,
});

interface FolderQuery extends MallPaging {
  /** The whole library unless given. */
  folder_id?: number;
  folder_or_resource_name?: string;
}
export const zorvaneMediaPage = mall.postList<FolderEntry, FolderQuery>('resource.folder.detail');
