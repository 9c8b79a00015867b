import type { GalleryImage } from '#/services/documents/images';
import type { OpenTry } from '#/services/session/openTries';

/** The fields that all documents share while they are being made. */
export const newOrder = {
  /** The document's number; a new one has none. */
  orderFid: '',
  branchNum: 0,
  branchName: '',
  orderCreator: '',
  orderCreateTime: '',
  orderAuditor: '',
  orderAuditTime: '',
  orderMemo: '',
  orderState: 1,
  orderStateName: '制单',
};

/** The filters that most lists of documents share. Times are written "YYYY-MM-DD HH:mm:ss". */
export interface DocumentFilters {
  /** Part of the document's number. */
  orderFid?: string;
  orderState?: number;
  dateFrom?: string;
  dateTo?: string;
  /** Which time the period limits. */
  dateType?: '制单时间' | '审核时间';
}

/** The state of the last try to save a document. It is stored in the document, so a new draft starts without one. */
export interface Attempt extends OpenTry {
  /** Sent as the request id by kinds that have one. */
  id: string;
  audit: boolean;
  /** Identifies the contents that were sent; empty once different contents were sent under one request id. */
  contents: string;
  /** "sent": the reply is missing. "saved": stored, but pictures and the like may be missing. */
  state: 'sent' | 'refused' | 'saved';
  /** The numbers of similar documents that existed before this one was sent. */
  others?: string[];
  /** The document that was sent last, as the device stores it. After a refusal it is the last one that was saved. */
  tried?: object;
  /** The contents sent later under the same request id to get the number. Any of them may have made the record. */
  retried?: Record<string, object>;
  /** Identifies what others had typed into the record when it was read before the last try. */
  seen?: string;
  /** The number of the document that this save has made. An opened document had one already. */
  made?: string;
  /** The number of parts that have arrived, where a document is sent in several. */
  arrived?: number;
}

export interface OrderHead {
  orderFid: string;
  branchNum: number;
  branchName: string;
  orderCreator: string;
  orderCreateTime: string;
  orderAuditor: string;
  orderAuditTime: string;
  orderMemo: string;
  /** 1 while the document is being made. */
  orderState: number;
  orderStateName: string;
  /** The request id of a save, which sets it. */
  orderUuid?: string;
  images?: GalleryImage[];
  attempt?: Attempt;
}
