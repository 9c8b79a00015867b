import { filesOf, type GalleryImage, isWaiting } from '#/services/documents/images';
import { fileForm } from '#/services/http/fileForm';

/** A picture as the warehouse service stores it. */
export interface WarehousePicture {
  wmsAttachementNum: number;
  wmsAttachementUrl?: string;
}

/** Returns the form with the new pictures and the given fields, which say what the pictures belong to. */
export const pictureForm = (images: readonly GalleryImage[], fields: Record<string, string>) =>
  fileForm(fields, 'file', filesOf(images.filter(isWaiting)).posFile);
