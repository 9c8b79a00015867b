import dayjs from 'dayjs';
import { lookOrAsk, noteTry, openTry, sendNoted } from '#/documents/lostReply';
import { once } from '#/documents/takeOnce';
import { timesAround } from '#/services/dates/daysAround';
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
  /** Branch numbers joined by ",". */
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

/** Reads the applications in this state that the branch created around a time. */
const madeAround = (state: GoodsApplicationState, branchNum: number, at?: number): Promise<NewGoodsApplication[]> =>
  getNewGoodsApplications({ ...timesAround(at), state, branchNums: String(branchNum) });

/** Returns whether an application has reached this state. Only lists contain the state. */
export async function isNow(state: GoodsApplicationState, order: NewGoodsApplication): Promise<boolean> {
  const { applyPositemFid, applyPositemCreateTime: time, branchNum } = order;
  const found = await madeAround(state, branchNum, time ? dayjs(time).valueOf() : undefined);
  return found.some((each) => each.applyPositemFid === applyPositemFid);
}

/** Returns the user's own pending applications for goods with this name. */
async function waitingFor(order: NewGoodsApplication, at?: number): Promise<NewGoodsApplication[]> {
  const naming = ({ applyPositemCreator, posItemV2DTO }: NewGoodsApplication) =>
    `${applyPositemCreator}/${posItemV2DTO?.itemName}`;
  const waiting = await madeAround(GoodsApplicationState.Pending, order.branchNum, at);
  return waiting.filter((each) => naming(each) === naming(order));
}

/** Saves an application. If an earlier save without a reply has created one, that one is changed. */
export async function saveNewGoodsApplication(order: NewGoodsApplication): Promise<ApplicationNumber> {
  if (order.applyPositemFid) return save(order);
  const name = `newGoodsApplication/${order.posItemV2DTO.itemName}`;
  const last = openTry<OpenTry & { before?: readonly string[] }>(name);
  let made: NewGoodsApplication | undefined;
  const look = async ({ at, before = [] }: NonNullable<typeof last>): Promise<boolean> => {
    made = (await waitingFor(order, at)).find(({ applyPositemFid = '' }) => !before.includes(applyPositemFid));
    return !!made;
  };
  if (last && (await lookOrAsk(last, () => look(last)))) {
    const { applyPositemFid, applyPositemCreateTime = '' } = made!;
    const saved = await save({ ...order, applyPositemFid, applyPositemCreateTime });
    noteTry(name, undefined);
    return saved;
  }
  const before = (await waitingFor(order)).map(({ applyPositemFid }) => applyPositemFid);
  return sendNoted(name, { before }, () => save(order));
}

// The path of this call has its own spelling in the back office.
export const deleteNewGoodsApplication = once(
  basic.post<void, string>('/applyPositem/delete', { write: (orderFid) => ({ orderFid }), right: '新品申请删除' }),
);

/** Returns head office's template for a branch's applications, if there is one. */
export const getTemplateInitial = basic.get<AppliedGoods | undefined, number>(
  (branchNum) => `/applyPosItem/model/read/${branchNum}`,
  { headers: (branchNum) => ({ 'x-branch-nums': String(branchNum) }) },
);
