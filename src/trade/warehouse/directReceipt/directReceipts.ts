import dayjs from 'dayjs';
import { confirm, Stopped } from '#/components/overlay/ask';
import { sum } from '#/services/numbers/round';
import { getSession } from '#/services/session/session';
import { $t } from '#/services/text/intl';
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

/** Goods are received at the user's own branch. */
const ownWarehouse = (): Warehouse => warehouseOf(getSession().user.branchNum);

const confirmer = () => {
  const { userId, userName } = getSession().user;
  return { userNum: Number.parseInt(String(userId), 10), userName };
};

/** The day that the centre works on, "YYYY-MM-DD". */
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

/** All that was to be received is here: the warehouse makes its receipts. */
export const confirmDay = (query: DayQuery, supplierNum: number | undefined): Promise<void> =>
  receiveTaskconfirm({ ...dayQuery(query), ...confirmer(), supplierNum });

/** Nothing more will come for the line. */
export const confirmLine = (line: ReceiveTaskDetail): Promise<void> =>
  receiveTaskSingleConfirm({
    systemBookCode: getSession().user.bookCode,
    ...confirmer(),
    receiveTaskFid: line.receiveTaskFid,
    purchaseTaskFid: line.purchaseTaskFid,
    purchaseTaskDetailNum: line.purchaseTaskDetailNum,
    receiveTaskDetailNum: line.receiveTaskDetailNum || undefined,
  });

/** How much the supplier of a line has brought by now. */
export const readDelivered = async (line: ReceiveTaskDetail): Promise<number> => sum(await weightsOf(line));

/**
 * Asks where a colleague has taken in some of the line since it was opened. A correction that stands there already is one's
 * own, whose reply was lost.
 */
async function isStillMeant(
  line: ReceiveTaskDetail,
  delivered: number | undefined,
  corrected: number | undefined,
): Promise<boolean> {
  if (delivered === undefined || isDeliveryOpen(line)) return true;
  if ([delivered, corrected].includes(await readDelivered(line))) return true;
  return confirm($t({ defaultMessage: '该商品的已收量刚有变化，是否继续保存?' }));
}

/** Stores the pictures, and the delivery with them, unless an earlier try has brought another one. */
export async function receive(
  mode: ReceivingMode,
  line: ReceiveTaskDetail,
  draft: TaskReceiving,
  storehouse: WarehouseStorehouse,
  /** What had been delivered when the line was opened. */
  delivered?: number,
): Promise<'received' | 'received before'> {
  if (delivered !== undefined) forgetSeenDelivery(line, delivered);
  const corrected = mode === 'update' ? draft.receiveTaskDetailBaseQty : undefined;
  if (!(await isStillMeant(line, delivered, corrected))) throw new Stopped();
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
    return 'received';
  } catch (error) {
    // Where nothing has arrived yet, the user has thought better of another try.
    if (!(error instanceof Stopped) || isDeliveryOpen(line)) throw error;
    // An earlier try has brought a delivery, which may have been another one than this.
    return (await findDeliveries(line)).some(isDeliveryLike(goods)) ? 'received' : 'received before';
  }
}
