import dayjs from 'dayjs';
import { holdsSent } from '#/documents/alike';
import { once } from '#/documents/takeOnce';
import { timesAround } from '#/services/dates/daysAround';
import { backOffice } from '#/services/http/calls';
import { pick } from '#/services/http/pick';
import {
  type AppliedGoods,
  GoodsApplicationState,
  type NewGoodsApplication,
} from '#/trade/goods/application/application';
import { createApplication } from '#/trade/goods/createApplication';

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

/** Reads an application again, if it is in this state. Only lists hold applications. */
export async function findInState(
  state: GoodsApplicationState,
  { applyPositemFid, applyPositemCreateTime: time, branchNum }: NewGoodsApplication,
): Promise<NewGoodsApplication | undefined> {
  const found = await madeAround(state, branchNum, time ? dayjs(time).valueOf() : undefined);
  return found.find((each) => each.applyPositemFid === applyPositemFid);
}

/** Returns the user's own pending applications for goods with this name. */
async function waitingFor(order: NewGoodsApplication, at?: number): Promise<NewGoodsApplication[]> {
  const { applyPositemCreator, posItemV2DTO } = order;
  const sent = { applyPositemCreator, posItemV2DTO: pick(posItemV2DTO, ['itemName']) };
  const waiting = await madeAround(GoodsApplicationState.Pending, order.branchNum, at);
  return waiting.filter((each) => holdsSent(each, sent));
}

export const saveNewGoodsApplication = (order: NewGoodsApplication): Promise<ApplicationNumber> =>
  order.applyPositemFid
    ? save(order)
    : createApplication({
        name: `newGoodsApplication/${order.posItemV2DTO.itemName}`,
        find: (at) => waitingFor(order, at),
        numberOf: ({ applyPositemFid }) => applyPositemFid,
        create: () => save(order),
        change: ({ applyPositemFid, applyPositemCreateTime }) =>
          save({ ...order, applyPositemFid, applyPositemCreateTime }),
      });

// The path of this call has its own spelling in the back office.
export const deleteNewGoodsApplication = once(
  basic.post<void, string>('/applyPositem/delete', { write: (orderFid) => ({ orderFid }), right: '新品申请删除' }),
);

/** Returns head office's template for a branch's applications, if there is one. */
export const getTemplateInitial = basic.get<AppliedGoods | undefined, number>(
  (branchNum) => `/applyPosItem/model/read/${branchNum}`,
  { headers: (branchNum) => ({ 'x-branch-nums': String(branchNum) }) },
);
