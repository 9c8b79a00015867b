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
import { askAboutDraft } from '#/documents/unfinished';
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

/** The shelf's count that is being made. The device keeps it. */
export const shelfCount = draftOf(checkOrderSlice);
export const useShelfOrder = (): CheckOrder => useDocumentState(shelfCount, ({ order }) => order);

type CheckOrderType = CheckOrder['checkOrderType'];
type Status = CheckOrder['checkOrderStatus'];

/** The names of both kinds of count: the first one of a shelf, and the second one. */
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

/** Whether somebody may begin a count of this kind: first ones until shelves are counted again, second ones after the first. */
export function takesNew(task: TaskState, checkOrderType: CheckOrderType): boolean {
  if (task.state.stateCode !== OPEN || !mayEdit({ checkOrderType })) return false;
  return checkOrderType === '预盘单' ? !isRecounted(task) : isRecounted(task) || task.checkOrderStatus === '预盘完成';
}
/** Whether the task's counts of this kind can't change any more. */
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

/** The counts of a shelf under the names of other documents. */
const counted = (type: CheckOrder['checkOrderType'], lines: readonly CheckOrderLine[] = []) => ({
  details: lines.map((line) => ({
    ...line,
    itemUseQty: type === '复盘单' ? line.repeatUseQty : line.firstUseQty,
    itemUseUnit: line.itemInventoryUnit,
  })),
});

/** A press on "完成" travels as an audit does: nothing changes in the count afterwards. */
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

/** A new count has no number yet, and nothing to lock. */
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

/** Begins the count of a shelf, in place of the draft. */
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

/** The count as the back office has it now, unless it is new or gone. */
const findAgain = async (order: CheckOrder): Promise<CheckOrder | undefined> =>
  order.preCheckOrderFid
    ? (await countsOf(order)).find(({ preCheckOrderFid }) => preCheckOrderFid === order.preCheckOrderFid)
    : undefined;

/** The unfinished count, with what others have made of it meanwhile. */
async function readCounted(draft: ShelfCount): Promise<ShelfCount> {
  const { order, opened = [] } = draft;
  const now = await findAgain(order);
  if (!now) return draft;
  const { preCheckOrderDetails: stored } = now;
  const preCheckOrderDetails = mergeShelfLines({ opened, held: order.preCheckOrderDetails, now: stored });
  return { ...draft, order: { ...order, ...now, ...pick(order, FROM_TASK), preCheckOrderDetails }, opened: stored };
}

/** Goes on with the unfinished count, under its lock again. */
export function resumeShelf(): Promise<void> {
  const draft = shelfCount.get();
  const read = () => readCounted(draft);
  return loadDraft({ slice: checkOrderSlice, lock: lockOf(draft.order), read, screens: SCREENS });
}

function showOrder(task: CountingTask, { checkOrderType }: CheckOrder): void {
  const canceled = isCountClosed(task, checkOrderType);
  navigate('vio/check-mission/check-order', { canceled, stateCode: task.state.stateCode });
}

/** Goes on with the unfinished count, which may belong to another task. */
export async function continueShelf(): Promise<void> {
  const { order } = shelfCount.get();
  const task = await getMission({ orderFid: order.checkOrderMissionFid });
  await resumeShelf();
  showOrder(task, order);
}

/** Somebody may have changed it since the list was read. */
const readAgain = async (order: CheckOrder): Promise<CheckOrder> => (await findAgain(order)) ?? order;

/** Lets a finished count be changed again. */
export const returnShelf = once(
  (order: CheckOrder) => returnCheckOrder(order.preCheckOrderFid ?? ''),
  async (order) => !isDone(await readAgain(order)),
);

/** The count was returned. What the device has counted since stays, and goes on; otherwise it is read anew. */
export function takeBackShelf(): void {
  const draft = shelfCount.get();
  const { order, storage } = draft;
  const checkOrderStatus = statusOf(order.checkOrderType, false);
  if (storage) shelfCount.set({ ...draft, order: { ...order, checkOrderStatus, finish: false } });
  else shelfCount.dispatch(checkOrderSlice.actions.clear());
}

/** Opens a listed count under its lock. Whoever has unsaved changes in another one chooses between the two. */
export async function openShelf(task: CountingTask, listed: CheckOrder): Promise<void> {
  if (!may(WORDS[listed.checkOrderType].read)) throw new Error(noRight());
  const { order: draft, storage } = shelfCount.get();
  const isSame = storage && draft.preCheckOrderFid === listed.preCheckOrderFid;
  const answer = isSame ? 'goOn' : await askAboutDraft(checkOrderSlice);
  if (answer === 'goOn') return continueShelf();
  if (!answer) return;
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
