import { fundServer } from '#/services/fund/fundServers';

/** A picture that is attached to a document of the fund server. */
export interface AttachedPicture {
  id: string | number;
  url: string;
}

/** `ref_type` is the server's name for the kind of the document, such as "RECEIPT_ORDER" for payment orders. */
export const fetchOssList = fundServer.getList<AttachedPicture, { ref_id: string; ref_type: string }>('ossobject.find');
