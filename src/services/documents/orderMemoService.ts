import { backOffice } from '#/services/http/calls';

const memos = backOffice('/vireon-center/v2/basic/orderMemo', 'content');

/** One remark in the thread of a document. */
export interface OrderMemo {
  orderMemoBillNo: string;
  branchNum: number;
  /** The author. */
  orderMemoOperator: string;
  /** In the format of the back office. */
  orderMemoTime: string;
  orderMemoContext: string;
}

export const getOrderMemoDetails = memos.getList<OrderMemo, string>((id) => `/find/${id}`);
export const addOrderMemo = memos.post<OrderMemo, Omit<OrderMemo, 'orderMemoTime'>>('/save');
