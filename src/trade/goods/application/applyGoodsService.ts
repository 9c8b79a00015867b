import dayjs from 'dayjs';
import { afterLook, once } from '#/documents/takeOnce';
import { backOffice } from '#/services/http/calls';
import type { AppliedGoods, GoodsApplicationState, NewGoodsApplication } from '#/trade/goods/application/application';

const basic = backOffice('/vireon-center/v2/basic', 'content');

interface ApplicationQuery {
  /** "YYYY-MM-DD HH:mm:ss" */
  dateFrom: string;
  dateTo: string;
  state: GoodsApplicationState;
  /** Joined by ",". */
  branchNums: string;
  keywords?: string;
}
interface ApplicationNumber {
  applyPositemFid: string;
}

export const getNewGoodsApplications = basic.postList<NewGoodsApplication, ApplicationQuery>('/applyPosItem/find');
const save = basic.post<ApplicationNumber, NewGoodsApplication>('/applyPosItem/saveOrUpdate');
const saveNew = afterLook({
  name: 'newGoodsApplication',
  about: ({ posItemV2DTO: { itemName = '' } }) => itemName,
  call: save,
});
export const saveNewGoodsApplication = async (order: NewGoodsApplication): Promise<ApplicationNumber> =>
  order.applyPositemFid ? save(order) : (await saveNew(order))!;
export const auditNewGoodsApplication = basic.post<void, ApplicationNumber>('/applyPosItem/audit');
export const unAuditOrder = basic.post<void, ApplicationNumber>('/applyPosItem/unAudit');
/** Whether an application is in this state by now. Only lists say so. */
export async function isNow(
  state: GoodsApplicationState,
  { applyPositemFid, applyPositemCreateTime, branchNum }: NewGoodsApplication,
): Promise<boolean> {
  // A new application doesn't know yet when it was made.
  const day = dayjs(applyPositemCreateTime || undefined).format('YYYY-MM-DD');
  const found = await getNewGoodsApplications({
    dateFrom: `${day} 00:00:00`,
    dateTo: `${day} 23:59:59`,
    state,
    branchNums: String(branchNum),
  });
  return found.some((each) => each.applyPositemFid === applyPositemFid);
}
// The back office writes this path in its own way.
export const deleteNewGoodsApplication = once(
  basic.post<void, string>('/applyPositem/delete', { write: (orderFid) => ({ orderFid }), right: '新品申请删除' }),
);

/** What applications of a branch begin with, where head office has said so. */
export const getTemplateInitial = basic.get<AppliedGoods | undefined, number>(
  (branchNum) => `/applyPosItem/model/read/${branchNum}`,
  { headers: (branchNum) => ({ 'x-branch-nums': String(branchNum) }) },
);
