/** The meanings of a refused appeal. The server only sends a text. */
export type AppealReaction = 'underWay' | 'notOpen' | 'failed' | 'other';

const UNDER_WAY = ['转账仍在进行中', '转账进行中'];
const NO_TRANSACTION = '交易不存在';

const UNHEARD = [NO_TRANSACTION, '流水不存在'];
/** Whether the message says that the bank doesn't know the payment. */
export const isUnheard = (message: string): boolean => UNHEARD.some((part) => message.includes(part));

interface Reply {
  /** The complete message, or parts of it. */
  is?: string;
  has?: string[];
  means: AppealReaction;
}

/** The replies to an appeal. The first match counts. */
const replies: Reply[] = [
  { has: [...UNDER_WAY, ...UNHEARD], means: 'underWay' },
  { is: '单据非制单状态，无法申诉！', means: 'notOpen' },
  { is: '申诉失败', means: 'failed' },
];

/** The replies right after a bank's page. There a missing transaction means that nothing was paid. */
const quickReplies: Reply[] = [
  { has: [...UNDER_WAY, '交易仍在进行中'], means: 'underWay' },
  { has: [NO_TRANSACTION, '申诉失败'], means: 'failed' },
];

const read =
  (table: Reply[]) =>
  (message: string): AppealReaction =>
    table.find(({ is, has = [] }) => is === message || has.some((part) => message.includes(part)))?.means ?? 'other';

export const appealReaction = read(replies);
export const quickAppealReaction = read(quickReplies);
