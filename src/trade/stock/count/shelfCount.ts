import { confirm } from '#/components/overlay/ask';
import { alike } from '#/documents/alike';
import { inOrder } from '#/documents/attempt';
import { changedByBoth } from '#/documents/changedByBoth';
import { draftOf, useDocumentState } from '#/documents/documentStore';
import { loadDraft } from '#/documents/loadDraft';
import { centerLock } from '#/documents/openDocument';
import type { SavedKind } from '#/documents/savedKind';
import { showsOthersWork } from '#/documents/takenUpAgain';
import { once } from '#/documents/takeOnce';
import { mayReplace } from '#/documents/unfinished';
import { omit, pick } from '#/services/http/pick';
import { navigate } from '#/services/navigation/rootNavigation';
import { may, noRight } from '#/services/rights/may';
import { getSession } from '#/services/session/session';
import { $t } from '#/services/text/intl';
import {
  type CheckOrder,
  type CheckOrderLine,
  checkOrderSlice,
  mergeShelfLines,
  noOrder,
  type ShelfCount,
} from '#/trade/stock/count/checkOrder';
import {
  type CountingTask,
  getCheckOrders,
  getMission,
  returnCheckOrder,
  saveCheckOrder,
} from '#/trade/stock/count/countingTaskService';

/** The count of a shelf that is being edited. The device stores it. */
export const shelfCount = draftOf(checkOrderSlice);
export const useShelfOrder = (): CheckOrder => useDocumentState(shelfCount, ({ order }) => order);

type CheckOrderType = CheckOrder['checkOrderType'];
type Status = CheckOrder['checkOrderStatus'];

/** The states and rights of both kinds of count: the first and the second one of a shelf. */
const WORDS: Record<CheckOrderType, { open: Status; done: Status; edit: string; read: string }> = {
  预盘单: { open: '预盘中', done: '预盘完成', edit: '预盘单编辑', read: '预盘单查询' },
  复盘单: { open: '复盘中', done: '复盘完成', edit: '复盘单编辑', read: '复盘单查询' },
};
export const statusOf = (type: CheckOrderType, isDone: boolean): Status => WORDS[type][isDone ? 'done' : 'open'];
export const isDone = ({ checkOrderStatus: status }: Pick<CheckOrder, 'checkOrderStatus'>): boolean =>
  status === '预盘完成' || status === '复盘完成';
export const mayEdit = ({ checkOrderType }: Pick<CheckOrder, 'checkOrderType'>): boolean =>
  may(WORDS[checkOrderType].edit);

type TaskState = Pick<CountingTask, 'checkOrderStatus' | 'state'>;
const OPEN = 1;
const isRecounted = ({ checkOrderStatus: status }: TaskState) => status === '复盘中' || status === '复盘完成';

/** Whether the user may start a count of this kind. First counts end when second ones begin. */
export function takesNew(task: TaskState, checkOrderType: CheckOrderType): boolean {
  if (task.state.stateCode !== OPEN || !mayEdit({ checkOrderType })) return false;
  return checkOrderType === '预盘单' ? !isRecounted(task) : isRecounted(task) || task.checkOrderStatus === '预盘完成';
}
/** Whether the task's counts of this kind can no longer be changed. */
export const isCountClosed = (task: TaskState, checkOrderType: CheckOrderType): boolean =>
  task.state.stateCode !== OPEN || (checkOrderType === '预盘单' && isRecounted(task));

const countsOf = ({ checkOrderMissionFid, checkOrderType, checkOrderShelveNum }: CheckOrder): Promise<CheckOrder[]> =>
  getCheckOrders({
    orderFid: checkOrderMissionFid,
    orderType: checkOrderType,
    keywords: checkOrderShelveNum || undefined,
    offset: 0,
    limit: 100,
  });

/** Returns the lines of a shelf's count with the field names of other documents. */
const counted = (type: CheckOrder['checkOrderType'], lines: readonly CheckOrderLine[] = []) => ({
  details: lines.map((line) => ({
    ...line,
    itemUseQty: type === '复盘单' ? line.repeatUseQty : line.firstUseQty,
    itemUseUnit: line.itemInventoryUnit,
  })),
});

/** How the count of a shelf is saved. "完成" is sent like an audit, as the count can't be changed afterwards. */
export const shelfKind: SavedKind<ShelfCount, void> = {
  number: inOrder('preCheckOrderFid'),
  requestId: inOrder('uuid'),
  find: async ({ order }) =>
    alike(await countsOf(order), 'preCheckOrderFid', pick(order, ['checkOrderShelveNum']), 'checkOrderCreator'),
  checks: [
    ({ order }) => order.preCheckOrderDetails.length > 0 || $t({ defaultMessage: '请先添加商品' }),
    ({ order: { checkOrderType: type } }, { audit: finish }) => {
      const noun = type === '预盘单' ? $t({ defaultMessage: '预盘单' }) : $t({ defaultMessage: '复盘单' });
      return confirm(
        finish
          ? $t({ defaultMessage: '请确认是否完成{noun}?' }, { noun })
          : $t({ defaultMessage: '请确认是否保存{noun}?' }, { noun }),
      );
    },
    showsOthersWork(
      readCounted,
      ({ order }) => [order.checkOrderStatus, order.preCheckOrderDetails.map((line) => omit(line, ['inventoryQty']))],
      ({ opened }, { order: { checkOrderType: type, preCheckOrderDetails: held }, opened: now }) =>
        changedByBoth({ opened: counted(type, opened), held: counted(type, held), now: counted(type, now) }),
    ),
  ],
  send({ order: { attempt: _note, ...order } }, { audit: finish }) {
    return saveCheckOrder({ ...order, finish, checkOrderStatus: statusOf(order.checkOrderType, finish) });
  },
  async isAudited({ order }) {
    const now = await findAgain(order);
    if (!now) throw new Error($t({ defaultMessage: '单据不存在' }));
    return isDone(now);
  },
};

const SCREENS = [
  'vio/check-mission/check-order',
  'vio/check-mission/goods',
  'vio/check-mission/search',
  'vio/check-mission/edit',
] as const;

/** A new count has no number yet, so there is nothing to lock. */
const lockOf = ({ checkOrderType, preCheckOrderFid }: CheckOrder) =>
  preCheckOrderFid ? centerLock(checkOrderType, preCheckOrderFid) : undefined;

type Header = Partial<CheckOrder> & Pick<CheckOrder, 'checkOrderType' | 'checkOrderFirstOperator'>;
const FROM_TASK = [
  'checkOrderUnit',
  'checkOrderScope',
  'checkOrderExtendParam',
  'storehouseName',
  'storehouseNum',
] as const;

/** Starts the count of a shelf, which replaces the draft. */
export async function beginShelf(task: CountingTask, header: Header): Promise<void> {
  const order: CheckOrder = {
    ...noOrder,
    ...pick(task, [...FROM_TASK, 'branchNum', 'branchName', 'checkOrderMissionFid']),
    checkOrderCreator: getSession().user.userName,
    checkOrderStatus: statusOf(header.checkOrderType, false),
    ...header,
  };
  await loadDraft({ slice: checkOrderSlice, read: async () => ({ order, storage: false }), screens: SCREENS });
  navigate('vio/check-mission/goods');
}

/** Returns the current count of the back office, or undefined if it is new or deleted. */
const findAgain = async (order: CheckOrder): Promise<CheckOrder | undefined> =>
  order.preCheckOrderFid
    ? (await countsOf(order)).find(({ preCheckOrderFid }) => preCheckOrderFid === order.preCheckOrderFid)
    : undefined;

/** Returns the unfinished count merged with the changes that others have saved meanwhile. */
async function readCounted(draft: ShelfCount): Promise<ShelfCount> {
  const { order, opened = [] } = draft;
  const now = await findAgain(order);
  if (!now) return draft;
  const { preCheckOrderDetails: stored } = now;
  const preCheckOrderDetails = mergeShelfLines({ opened, held: order.preCheckOrderDetails, now: stored });
  return { ...draft, order: { ...order, ...now, ...pick(order, FROM_TASK), preCheckOrderDetails }, opened: stored };
}

/** Locks the unfinished count again and continues it. */
export function resumeShelf(): Promise<void> {
  const draft = shelfCount.get();
  const read = () => readCounted(draft);
  return loadDraft({ slice: checkOrderSlice, lock: lockOf(draft.order), read, screens: SCREENS });
}

function showOrder(task: CountingTask, { checkOrderType }: CheckOrder): void {
  const canceled = isCountClosed(task, checkOrderType);
  navigate('vio/check-mission/check-order', { canceled, stateCode: task.state.stateCode });
}

/** Continues the unfinished count, which may belong to another task. */
export async function continueShelf(): Promise<void> {
  const { order } = shelfCount.get();
  const task = await getMission({ orderFid: order.checkOrderMissionFid });
  await resumeShelf();
  showOrder(task, order);
}

/** Reads the count again, as the list may be outdated. */
const readAgain = async (order: CheckOrder): Promise<CheckOrder> => (await findAgain(order)) ?? order;

/** Reopens a finished count for changes. */
export const returnShelf = once(
  (order: CheckOrder) => returnCheckOrder(order.preCheckOrderFid ?? ''),
  async (order) => !isDone(await readAgain(order)),
);

/** Reopens the returned count on the device if it has unsaved changes. Otherwise removes it, to be read again. */
export function takeBackShelf(): void {
  const draft = shelfCount.get();
  const { order, storage } = draft;
  const checkOrderStatus = statusOf(order.checkOrderType, false);
  if (storage) shelfCount.set({ ...draft, order: { ...order, checkOrderStatus, finish: false } });
  else shelfCount.dispatch(checkOrderSlice.actions.clear());
}

/** Locks and opens a listed count. One with unsaved changes goes on. */
export async function openShelf(task: CountingTask, listed: CheckOrder): Promise<void> {
  if (!may(WORDS[listed.checkOrderType].read)) throw new Error(noRight());
  const { order: draft, storage } = shelfCount.get();
  if (storage && draft.preCheckOrderFid === listed.preCheckOrderFid) return continueShelf();
  if (!(await mayReplace({ slice: checkOrderSlice }))) return;
  await loadDraft({
    slice: checkOrderSlice,
    lock: lockOf(listed),
    read: async () => {
      const order = await readAgain(listed);
      return { order: { ...order, ...pick(task, FROM_TASK) }, storage: false, opened: order.preCheckOrderDetails };
    },
    screens: SCREENS,
  });
  showOrder(task, listed);
}
