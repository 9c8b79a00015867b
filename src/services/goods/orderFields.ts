import type { GalleryImage } from '#/services/commonService/images';

/** What documents that are being made have in common. */
export const newOrder = {
  /** The document's number; a new one has none. */
  orderFid: '',
  orderCreator: '',
  orderCreateTime: '',
  orderAuditor: '',
  orderAuditTime: '',
  orderMemo: '',
  orderState: 1,
  orderStateName: '制单',
};

export interface OrderHead {
  orderFid: string;
  orderCreator: string;
  orderCreateTime: string;
  orderAuditor: string;
  orderAuditTime: string;
  orderMemo: string;
  /** 1 while the document is being made. */
  orderState: number;
  orderStateName: string;
  /** Names what is saved, so that a save that is sent twice counts once. */
  orderUuid?: string;
  images?: GalleryImage[];
  /** What was sent and got no answer: it may be stored, or not. */
  unanswered?: { order: OrderHead; audit: boolean };
}
