/** What the refusal of an appeal means. The server tells by its text alone. */
export type AppealReaction = 'underWay' | 'notOpen' | 'failed' | 'other';

const UNDER_WAY = ['转账仍在进行中', '转账进行中'];
const NO_TRANSACTION = '交易不存在';

const UNHEARD = [NO_TRANSACTION, '流水不存在'];
/** The bank knows of no payment. */
export const isUnheard = (message: string): boolean => UNHEARD.some((part) => message.includes(part));

interface Reply {
  /** The whole message, or a part of it. */
  is?: string;
  has?: string[];
  means: AppealReaction;
}

/** The first that fits holds. */
const replies: Reply[] = [
  { has: [...UNDER_WAY, ...UNHEARD], means: 'underWay' },
  { is: '单据非制单状态，无法申诉！', means: 'notOpen' },
  { is: '申诉失败', means: 'failed' },
];

/** Right after a bank's page a missing transaction means that nothing was paid there. */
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
