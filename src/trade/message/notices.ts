import { getSession } from '#/services/session/session';
import { type CenterNotice, getNotices } from '#/trade/message/messages';

/** The notices for the user's branch and roles. */
export async function findNotices(): Promise<CenterNotice[]> {
  const { branchNum, roleIds } = getSession().user;
  return (await getNotices(branchNum, { roleId: roleIds?.length ? roleIds.join(',') : undefined })) ?? [];
}

/** Pinned notices stand before the others; within both the order stays. */
export const pinnedFirst = (notices: readonly CenterNotice[]): CenterNotice[] => [
  ...notices.filter(({ noticeTop }) => noticeTop),
  ...notices.filter(({ noticeTop }) => !noticeTop),
];

/** The time shown beside a notice. */
export const noticeTime = ({ noticeTop, noticeAuditTime, noticeTopTime }: CenterNotice): string | undefined =>
  (!noticeTop && noticeTopTime) || noticeAuditTime;
