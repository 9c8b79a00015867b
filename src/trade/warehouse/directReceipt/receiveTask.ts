import type { ComponentProps } from 'react';
import type { Label } from '#/components/text/Label';
import type { GalleryImage } from '#/services/documents/images';
import { product, round } from '#/services/numbers/round';
import type { User } from '#/services/session/user';
import { $t } from '#/services/text/intl';
import { leftOf } from '#/trade/receiving/arrivingGoods';
import type {
  ReceivedTaskGoods,
  ReceiveTaskDetail,
  WarehouseStorehouse,
} from '#/trade/warehouse/directReceipt/receiveTaskService';

/** The kind of tasks that this area handles. */
export const DIRECT_GOODS = '直配商品';

/** The option for all departments of the user, as the picker names it. */
export const ALL_DEPARTMENTS = '所有部门';

/** Returns the departments of a query. An empty list means no restriction. */
export function departmentsOf(
  chosen: string | undefined,
  { appUserDepartment }: Pick<User, 'appUserDepartment'>,
): string[] {
  if (chosen && chosen !== ALL_DEPARTMENTS) return [chosen];
  return appUserDepartment ? appUserDepartment.split(',') : [];
}

interface TaskState {
  text: string;
  /** Absent for an unknown state. */
  type?: ComponentProps<typeof Label>['type'];
}

/** Returns the label of a state, which is the last part of its name. */
export function taskState(stateName: string | undefined): TaskState {
  const name = stateName?.split('|').at(-1) ?? '';
  const known: Record<string, TaskState> = {
    未收货: { text: $t({ defaultMessage: '未收货' }), type: 'error' },
    部分收货: { text: $t({ defaultMessage: '部分收货' }), type: 'process' },
    全部收货: { text: $t({ defaultMessage: '全部收货' }), type: 'success' },
    已生成收货单: { text: $t({ defaultMessage: '已生成' }), type: 'warning' },
  };
  return known[name] ?? { text: name };
}

type Line = ReceiveTaskDetail;

export const isComplete = (line: Line): boolean =>
  !!line.receiveTaskDetailCompleteTime || (line.receiveTaskDetailUseQty ?? 0) >= (line.purchaseUseQty ?? 0);

/** "append" adds a delivery, "update" corrects the received quantity. */
export type ReceivingMode = 'append' | 'update';

/** The entries for a delivery of a supplier. */
export interface TaskReceiving
  extends Pick<
    Line,
    | 'receiveTaskDetailUseQty'
    | 'receiveTaskDetailBaseQty'
    | 'receiveTaskDetailUseRate'
    | 'receiveTaskDetailPerTare'
    | 'receiveTaskDetailPresentQty'
    | 'receiveTaskDetailBasketPrice'
    | 'receiveTaskDetailMemo'
    | 'receiveTaskDetailToStorehouseNum'
  > {
  /** Whether the weight was typed, so that it no longer follows the quantity. */
  isWeighed?: boolean;
  images: GalleryImage[];
}

const isGiven = (quantity: number | null | undefined): quantity is number =>
  quantity !== undefined && quantity !== null;

const weightOf = (useQty: number | undefined, rate: number | undefined): number | undefined =>
  isGiven(useQty) && rate ? round(product(useQty, rate), 4) : undefined;

function expected(line: Line): Pick<TaskReceiving, 'receiveTaskDetailUseQty' | 'receiveTaskDetailBaseQty'> {
  const { purchaseUseQty, purchaseBaseQty, receiveTaskDetailUseQty, receiveTaskDetailBaseQty } = line;
  if (!receiveTaskDetailUseQty)
    return {
      receiveTaskDetailUseQty: purchaseUseQty ?? undefined,
      receiveTaskDetailBaseQty: weightOf(purchaseUseQty, line.receiveTaskDetailUseRate),
    };
  return {
    receiveTaskDetailUseQty: leftOf(purchaseUseQty, receiveTaskDetailUseQty) || undefined,
    receiveTaskDetailBaseQty: leftOf(purchaseBaseQty, receiveTaskDetailBaseQty) || undefined,
  };
}

/** Returns the first values of the form for a line. */
export function beginReceiving(line: Line, mode: ReceivingMode): TaskReceiving {
  const { receiveTaskDetailUseRate, receiveTaskDetailPerTare, receiveTaskDetailBasketPrice } = line;
  const usualDetail = { receiveTaskDetailUseRate, receiveTaskDetailPerTare, receiveTaskDetailBasketPrice, images: [] };
  if (mode === 'append') return { ...usualDetail, ...expected(line) };
  return {
    ...usualDetail,
    receiveTaskDetailUseQty: line.receiveTaskDetailUseQty,
    receiveTaskDetailBaseQty: line.receiveTaskDetailBaseQty,
    receiveTaskDetailPresentQty: line.receiveTaskDetailPresentQty,
    receiveTaskDetailMemo: line.receiveTaskDetailMemo,
    receiveTaskDetailToStorehouseNum: line.receiveTaskDetailToStorehouseNum,
    // A weight that was only worked out follows a corrected quantity, too.
    isWeighed: line.receiveTaskDetailBaseQty !== weightOf(line.receiveTaskDetailUseQty, receiveTaskDetailUseRate),
  };
}

/** Works out the weight from quantity and rate, unless the weight was typed. */
export function withWeight(
  draft: TaskReceiving,
  change: Pick<TaskReceiving, 'receiveTaskDetailUseQty' | 'receiveTaskDetailUseRate'>,
) {
  const { receiveTaskDetailUseQty, receiveTaskDetailUseRate, isWeighed } = { ...draft, ...change };
  const weight = weightOf(receiveTaskDetailUseQty, receiveTaskDetailUseRate);
  return isWeighed || weight === undefined ? change : { ...change, receiveTaskDetailBaseQty: weight };
}

/** Returns the preselected storehouse for a line. */
export function usualStorehouse(line: Line, storehouses: readonly WarehouseStorehouse[]): number | undefined {
  if (line.receiveTaskDetailCompleteTime) return line.receiveTaskDetailToStorehouseNum;
  return (storehouses.find(({ storehouseReceiveTag }) => storehouseReceiveTag) ?? storehouses[0])?.storehouseNum;
}

/** Returns the first missing entry as a message. */
export function missingInReceiving(
  draft: TaskReceiving,
  storehouse: WarehouseStorehouse | undefined,
): string | undefined {
  if (!((draft.receiveTaskDetailUseQty ?? 0) > 0)) return $t({ defaultMessage: '实收量不能为空或0' });
  if (!((draft.receiveTaskDetailBaseQty ?? 0) > 0)) return $t({ defaultMessage: '实收重量不能为空或0' });
  return storehouse ? undefined : $t({ defaultMessage: '请选择收货仓库！' });
}

/** Returns the delivery as it is sent, without its pictures and the user's name. */
export function receivedGoods(
  line: Line,
  { images: _, isWeighed: __, ...draft }: TaskReceiving,
  { storehouseNum, storehouseName }: WarehouseStorehouse,
): Omit<ReceivedTaskGoods, 'attachementDtoList' | 'userName'> {
  return {
    ...draft,
    receiveTaskFid: line.receiveTaskFid,
    receiveTaskDetailNum: line.receiveTaskDetailNum,
    receiveTaskDetailPresentQty: draft.receiveTaskDetailPresentQty ?? 0,
    receiveTaskDetailToStorehouseNum: storehouseNum,
    receiveTaskDetailToStorehouseName: storehouseName,
  };
}
