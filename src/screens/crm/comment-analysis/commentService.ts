import { memberCenter, ofSomeBranches } from '#/trade/report/memberCalls';

export interface CommentQuery {
  branch_ids: readonly number[];
  /** In server time. */
  comment_time_from: string;
  comment_time_to: string;
}

/** Figures of the comments, and of all bills that could have one. */
export interface CommentSummary {
  avg_comment_grade?: number | string;
  comment_count?: number;
  customer_order_count?: number;
  /** In percent. */
  order_comment_proportion?: number;
  branch_ranking?: number | string;
  comment_proportion_details?: { comment_grade: number; comment_grade_count: number }[];
}
export const orderCommentSum = ofSomeBranches(
  memberCenter.post<CommentSummary | undefined, CommentQuery>('customer.order.comment.sum'),
  undefined,
);

/** A member's comment on a bill. */
export interface OrderComment {
  id: number | string;
  comment_time: string;
  order_time: string;
  order_ref_id: string;
  customer_phone?: string;
  /** From 0 to 5. */
  comment_grade?: number;
  comment_content?: string;
  /** The addresses of pictures, and of other files. */
  comment_pic?: string[];
}
interface CommentPage extends CommentQuery {
  page_size: number;
  page_number: number;
  orders: readonly { direction: 'ASC' | 'DESC'; property: 'comment_grade' | 'comment_time' }[];
  comment_grades?: readonly number[];
  upload_content?: boolean;
  upload_pic?: boolean;
}
export const orderCommentPage = ofSomeBranches(
  memberCenter.postList<OrderComment, CommentPage>('customer.order.comment.page'),
  [],
);
