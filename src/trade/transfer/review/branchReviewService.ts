import { once } from '#/documents/takeOnce';
import { backOffice } from '#/services/http/calls';
import { type Paging, paging } from '#/services/http/paging';
import type { UserInfo } from '#/services/session/userInfo';
import type { TransferInOrderQuery, TransferReceiveLine } from '#/trade/transfer/in/chainTransferService';

/** One user's share in the review of a transfer-in order. */
export interface TransferInCheckOrder {
  orderFid: string;
  inOrderFid: string;
  branchName: string;
  createTime: string;
  creator: string;
}

// The path has no leading slash, as these calls are sent without branch headers.
const shares = backOffice('vireon-center/v2/chain/transferInOrder', 'content');

type Newest = Paging & { sortField: 'createTime'; sortType: 'desc' };
const find = shares.postList<TransferInCheckOrder, TransferInOrderQuery & Newest>('/findTransferInCheck');
export const getBranchReviews = (page: number, size: number, filter: TransferInOrderQuery) =>
  find({ ...paging(page, size), sortField: 'createTime', sortType: 'desc', ...filter });

interface SavedShare {
  /** Empty for a new share. */
  orderFid: string;
  inOrderFid: string;
  branchNum: number;
  /** Lines with their `checkUseQty`. */
  details: TransferReceiveLine[];
  user: UserInfo;
}
const done = { payload: 'envelope' } as const;
export const saveBranchReview = shares.post<unknown, SavedShare>('/saveOrUpdateCheckOrder', done);

export const deleteBranchReview = once(
  shares.post<unknown, string>('/deleteCheckOrder', { ...done, write: (orderFid) => ({ orderFid }) }),
);
