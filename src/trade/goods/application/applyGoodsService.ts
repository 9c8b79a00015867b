import dayjs from 'dayjs';
import { lookOrAsk, noteTry, openTry, sendNoted } from '#/documents/lostReply';
import { once } from '#/documents/takeOnce';
import { backOffice } from '#/services/http/calls';
import type { OpenTry } from '#/services/session/openTries';
import {
  type AppliedGoods,
  GoodsApplicationState,
  type NewGoodsApplication,
} from '#/trade/goods/application/application';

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
export const auditNewGoodsApplication = basic.post<void, ApplicationNumber>('/applyPosItem/audit');
export const unAuditOrder = basic.post<void, ApplicationNumber>('/applyPosItem/unAudit');

/** The applications in this state that the branch has made on the same day. */
function ofThatDay(
  state: GoodsApplicationState,
  { applyPositemCreateTime, branchNum }: NewGoodsApplication,
): Promise<NewGoodsApplication[]> {
  // A new application doesn't know yet when it was made.
  const day = dayjs(applyPositemCreateTime || undefined).format('YYYY-MM-DD');
  return getNewGoodsApplications({
    dateFrom: `${day} 00:00:00`,
    dateTo: `${day} 23:59:59`,
    state,
    branchNums: String(branchNum),
  });
}
/** Whether an application is in this state by now. Only lists say so. */
export const isNow = async (state: GoodsApplicationState, order: NewGoodsApplication): Promise<boolean> =>
  (await ofThatDay(state, order)).some(({ applyPositemFid }) => applyPositemFid === order.applyPositemFid);

/** Names the user's own application for goods of this name, if there is one. */
async function madeFor(order: NewGoodsApplication) {
  const naming = ({ applyPositemCreator, posItemV2DTO }: NewGoodsApplication) =>
    `${applyPositemCreator}/${posItemV2DTO?.itemName}`;
  const waiting = await ofThatDay(GoodsApplicationState.Pending, order);
  const { applyPositemFid, applyPositemCreateTime = '' } = waiting.find((each) => naming(each) === naming(order)) ?? {};
  return { applyPositemFid, applyPositemCreateTime };
}

/** Saves an application. Where an earlier try has made it without a reply, that one is gone on with. */
export async function saveNewGoodsApplication(order: NewGoodsApplication): Promise<ApplicationNumber> {
  if (order.applyPositemFid) return save(order);
  const name = `newGoodsApplication/${order.posItemV2DTO.itemName}`;
  const last = openTry<OpenTry & { before?: string }>(name);
  if (last && (await lookOrAsk(last, async () => (await madeFor(order)).applyPositemFid !== last.before))) {
    const saved = await save({ ...order, ...(await madeFor(order)) });
    noteTry(name, undefined);
    return saved;
  }
  return sendNoted(name, { before: (await madeFor(order)).applyPositemFid }, () => save(order));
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
