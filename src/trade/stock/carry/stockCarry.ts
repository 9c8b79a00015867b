import dayjs from 'dayjs';
import type { StateTag } from '#/documents/DocumentRow';
import { $t } from '#/services/text/intl';

const LONGEST = 62;

export const carryDay = (time: string | null | undefined): string => (time ? dayjs(time).format('YYYY-MM-DD') : '');

export const carryState = (status: number): StateTag => {
  const tags: Record<number, StateTag> = {
    1: { type: 'warning', text: $t({ defaultMessage: '未结转' }) },
    2: { type: 'success', text: $t({ defaultMessage: '已结转' }) },
    3: { type: 'process', text: $t({ defaultMessage: '结转中' }) },
  };
  return tags[status] ?? { type: 'error', text: $t({ defaultMessage: '结转失败' }) };
};

/** Whether the cost is carried forward or is being carried. */
export const isCarried = (status: number): boolean => status === 2 || status === 3;

export const neverCarried = (branchName: string): string =>
  $t({ defaultMessage: '门店{branchName}未产生上次结算时间' }, { branchName });

/** Returns why a branch can't be carried forward to this day, or undefined if it can. */
export function carryProblem(date: string, lastDate: string | undefined, branchName: string): string | undefined {
  if (!lastDate) return neverCarried(branchName);
  const days = dayjs(date).startOf('day').diff(dayjs(lastDate).startOf('day'), 'day');
  if (days <= 0) return $t({ defaultMessage: '结转日期必须大于最近结转日期' });
  return days > LONGEST ? $t({ defaultMessage: '结转周期不能超过62天' }) : undefined;
}
