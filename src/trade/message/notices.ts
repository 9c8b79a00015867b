import { getSession } from '#/services/session/session';
import { $t } from '#/services/text/intl';
import { type CenterNotice, getNotices, readNotices } from '#/trade/message/messages';

/** Returns the notices for the user's branch and roles. */
export async function findNotices(): Promise<CenterNotice[]> {
  const { branchNum, roleIds } = getSession().user;
  return (await getNotices(branchNum, { roleId: roleIds?.length ? roleIds.join(',') : undefined })) ?? [];
}

/** Returns a notice with its content. Throws if it was withdrawn meanwhile. */
export async function readNotice(noticeId: CenterNotice['noticeId']): Promise<CenterNotice> {
  const notice: CenterNotice | undefined = await readNotices({ noticeId });
  if (!notice) throw new Error($t({ defaultMessage: '未查询到公告信息' }));
  return notice;
}

/** Returns the notices with pinned ones first, and otherwise in the same order. */
export const pinnedFirst = (notices: readonly CenterNotice[]): CenterNotice[] => [
  ...notices.filter(({ noticeTop }) => noticeTop),
  ...notices.filter(({ noticeTop }) => !noticeTop),
];

export const noticeTime = ({ noticeTop, noticeAuditTime, noticeTopTime }: CenterNotice): string | undefined =>
  (!noticeTop && noticeTopTime) || noticeAuditTime;
