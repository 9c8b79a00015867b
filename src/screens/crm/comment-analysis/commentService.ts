import { memberCenter, ofSomeBranches } from '#/trade/report/memberCalls';

export interface CommentQuery {
  branch_ids: readonly number[];
  /** In server time. */
  comment_time_from: string;
  comment_time_to: string;
}

/** Of the comments, and of the bills that could have been commented on. */
export interface CommentSummary {
  avg_comment_grade?: number | string | null;
  comment_count?: number | null;
  customer_order_count?: number | null;
  /** In percent. */
  order_comment_proportion?: number | null;
  branch_ranking?: number | string | null;
  comment_proportion_details?: { comment_grade: number; comment_grade_count: number }[] | null;
}
export const orderCommentSum = ofSomeBranches(
  memberCenter.post<CommentSummary | undefined, CommentQuery>('customer.order.comment.sum'),
  undefined,
);

/** What a member has said about a bill. */
export interface OrderComment {
  id: number | string;
  comment_time: string;
  order_time: string;
  order_ref_id: string;
  customer_phone?: string | null;
  /** From 0 to 5. */
  comment_grade?: number | null;
  comment_content?: string | null;
  /** The addresses of pictures, and of other files. */
  comment_pic?: string[] | null;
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
