import dayjs from 'dayjs';
import { Stopped } from '#/components/overlay/ask';
import { difference, sum } from '#/services/numbers/round';
import { getSession } from '#/services/session/session';
import {
  departmentsOf,
  type ReceivingMode,
  receivedGoods,
  type TaskReceiving,
} from '#/trade/warehouse/directReceipt/receiveTask';
import {
  findDeliveries,
  forgetSeenDelivery,
  getBizday,
  isDeliveryLike,
  isDeliveryOpen,
  lineOf,
  type ReceiveTaskDetail,
  receiveTaskconfirm,
  receiveTaskdetailappend,
  receiveTaskdetailupdate,
  receiveTaskImage,
  receiveTaskSingleConfirm,
  storehouseList,
  type WarehouseStorehouse,
  weightsOf,
} from '#/trade/warehouse/directReceipt/receiveTaskService';
import { type Warehouse, warehouseOf } from '#/trade/warehouse/warehouse';

/** Returns the user's own branch, where the goods are received. */
const ownWarehouse = (): Warehouse => warehouseOf(getSession().user.branchNum);

const confirmer = () => {
  const { userId, userName } = getSession().user;
  return { userNum: Number.parseInt(String(userId), 10), userName };
};

/** Returns the business day of the centre, "YYYY-MM-DD". */
export async function readBusinessDay(): Promise<string | undefined> {
  const day = dayjs(await getBizday(ownWarehouse()));
  return day.isValid() ? day.format('YYYY-MM-DD') : undefined;
}

export const findStorehouses = async (): Promise<WarehouseStorehouse[]> =>
  (await storehouseList(ownWarehouse())).filter(({ storehouseActived }) => storehouseActived);

interface DayQuery {
  /** "YYYYMMDD" */
  wmsBizday: string;
  itemKeyword: string;
  department: string | undefined;
}
export const dayQuery = ({ department, ...query }: DayQuery) => ({
  ...ownWarehouse(),
  ...query,
  departmentNames: departmentsOf(department, getSession().user),
});

/** Confirms that all goods of the day have arrived. The warehouse then creates its receipts. */
export const confirmDay = (query: DayQuery, supplierNum: number | undefined): Promise<void> =>
  receiveTaskconfirm({ ...dayQuery(query), ...confirmer(), supplierNum });

/** Closes a line, as no more goods will arrive for it. */
export const confirmLine = (line: ReceiveTaskDetail): Promise<void> =>
  receiveTaskSingleConfirm({
    systemBookCode: getSession().user.bookCode,
    ...confirmer(),
    receiveTaskFid: line.receiveTaskFid,
    purchaseTaskFid: line.purchaseTaskFid,
    purchaseTaskDetailNum: line.purchaseTaskDetailNum,
    receiveTaskDetailNum: line.receiveTaskDetailNum || undefined,
  });

/**
 * Returns the weight that the supplier of a line has delivered so far. It is only needed after a delivery without a
 * reply.
 */
export const readDelivered = async (line: ReceiveTaskDetail): Promise<number | undefined> =>
  isDeliveryOpen(line) ? sum(await weightsOf(line)) : undefined;

/** The weights of each line that its user has seen, or has sent as corrections. */
const known = new Map<string, number[]>();

/**
 * Whether a correction would replace a delivery that was recorded since the list was read. The user's own correction may
 * be stored although its reply was lost, and can be replaced.
 */
async function isOutdated(line: ReceiveTaskDetail, corrected = 0): Promise<boolean> {
  const now = sum(await weightsOf(line));
  const weights = [line.receiveTaskDetailBaseQty ?? 0, ...(known.get(lineOf(line)) ?? [])];
  // The warehouse may round the weights.
  const isSeen = weights.some((weight) => Math.abs(difference(weight, now)) < 0.01);
  known.set(lineOf(line), [...weights, isSeen ? corrected : now]);
  return !isSeen;
}

/** Stores the pictures and the delivery, unless an earlier try has already stored a delivery. */
export async function receive(
  mode: ReceivingMode,
  line: ReceiveTaskDetail,
  draft: TaskReceiving,
  storehouse: WarehouseStorehouse,
  /** The weight that had been delivered when the line was opened. */
  delivered?: number,
): Promise<'received' | 'received before' | 'outdated'> {
  if (delivered !== undefined) forgetSeenDelivery(line, delivered);
  if (mode === 'update' && (await isOutdated(line, draft.receiveTaskDetailBaseQty))) return 'outdated';
  const { bookCode, userName } = getSession().user;
  const images = draft.images.filter(({ deleted }) => !deleted);
  const stored = images.length ? await receiveTaskImage(images, { systemBookCode: bookCode }) : [];
  const send = mode === 'append' ? receiveTaskdetailappend : receiveTaskdetailupdate;
  const goods = {
    ...receivedGoods(line, draft, storehouse),
    receiveTaskDetailSupplierNum: line.receiveTaskDetailSupplierNum,
    attachementDtoList: stored.map(({ wmsAttachementNum }) => ({ wmsAttachementNum })),
    userName,
  };
  try {
    await send(goods);
    // What the correction has replaced is no longer known, as a colleague's delivery may add up to it again.
    if (mode === 'update') known.set(lineOf(line), [draft.receiveTaskDetailBaseQty ?? 0]);
    return 'received';
  } catch (error) {
    // While an earlier try is still open, `Stopped` means that the user has declined another one.
    if (!(error instanceof Stopped) || isDeliveryOpen(line)) throw error;
    // An earlier try has stored a delivery, perhaps with other quantities.
    return (await findDeliveries(line)).some(isDeliveryLike(goods)) ? 'received' : 'received before';
  }
}
