import { confirm } from '#/components/overlay/ask';
import { alike } from '#/documents/alike';
import { inOrder } from '#/documents/attempt';
import type { Booked } from '#/documents/auditQuestion';
import { documentHandle } from '#/documents/documentHandle';
import type { DocumentStore } from '#/documents/documentStore';
import type { Opening } from '#/documents/openDocument';
import { holdSameGoods } from '#/documents/sameGoods';
import type { DocumentCheck, SavedKind } from '#/documents/savedKind';
import { asksFirst } from '#/documents/useDocumentSubmit';
import type { GoodsRecord } from '#/services/goods/records';
import { useMay } from '#/services/rights/may';
import { getSession } from '#/services/session/session';
import { $t } from '#/services/text/intl';
import {
  type BranchProcessLine,
  type BranchProcessOrder,
  type BranchProcessState,
  branchProcessSlice,
} from '#/trade/production/receipt/branchProcess';
import {
  checkBranchProcess,
  createProcessLine,
  findProcessOrdersLike,
  getBranchProcessOrder,
  PROCESS_EDIT,
  saveBranchProcess,
} from '#/trade/production/receipt/branchProcessService';

const { setItem, removeItem } = branchProcessSlice.actions;

/** An order of produced goods that is being edited. */
export type Process = DocumentStore<BranchProcessState>;

export const {
  useDocument: useProcess,
  useOrder: useProcessOrder,
  changeOrder: changeProcess,
  saveLine: saveProcessLine,
  removeLine: removeProcessLine,
} = documentHandle(branchProcessSlice, { set: setItem, remove: removeItem });

/** Whether the user may change the order. */
export const useIsProductionEditable = ({ state }: BranchProcessOrder): boolean =>
  useMay(PROCESS_EDIT) && state.stateCode === 1;

/** Returns the line that the order already has for the goods, or a new one. */
export const processLineFor = ({ get }: Process, goods: GoodsRecord): BranchProcessLine =>
  get().order.details.find(({ itemNum }) => itemNum === goods.itemNum) ??
  createProcessLine(goods, getSession().setting);

const hasDate: DocumentCheck<BranchProcessState> = ({ order }) =>
  !!order.orderDate || $t({ defaultMessage: '请选择入库时间' });

/** Before an audit the back office may return a question that the user has to confirm. */
const agreesToAudit: DocumentCheck<BranchProcessState> = async ({ order }, { audit }) => {
  const objection = audit ? await checkBranchProcess(order) : undefined;
  return !objection || confirm(objection);
};

const madeGoods = ({ order }: BranchProcessState): Booked => ({ lines: order.details, seesMoney: true });

/**
 * How produced goods are saved. They have no request id and the reply doesn't name the order, so after a lost reply it
 * is found by its goods.
 */
export const processKind: SavedKind<BranchProcessState, unknown> = {
  number: inOrder('orderFid'),
  checks: [
    hasDate,
    asksFirst(
      () => $t({ defaultMessage: '单据' }),
      madeGoods,
      () => $t({ defaultMessage: '提示' }),
    ),
    agreesToAudit,
  ],
  send: ({ order }, { audit }) => saveBranchProcess(order, audit),
  find: async ({ order }, at) =>
    alike(
      await findProcessOrdersLike(order, at),
      'orderFid',
      async ({ orderFid }) => holdSameGoods((await getBranchProcessOrder({ orderFid })).details, order.details),
      'creator',
    ),
  read: ({ order }) => processOpening(order).read(),
  isAudited: async ({ order: { orderFid } }) => (await getBranchProcessOrder({ orderFid })).state.stateCode !== 1,
};

export const processOpening = ({ orderFid }: Pick<BranchProcessOrder, 'orderFid'>): Opening<BranchProcessState> => ({
  slice: branchProcessSlice,
  key: orderFid,
  read: async () => ({ order: await getBranchProcessOrder({ orderFid }) }),
  isEditable: ({ order }) => order.state.stateCode === 1,
});
