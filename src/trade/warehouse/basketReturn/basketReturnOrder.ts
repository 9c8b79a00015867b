import dayjs from 'dayjs';
import { serverNow } from '#/services/http/serverClock';
import { product, round } from '#/services/numbers/round';
import { getSession } from '#/services/session/session';
import { $t } from '#/services/text/intl';
import type { CentreClient } from '#/trade/warehouse/logisticsService';
import { type Warehouse, warehouseOf } from '#/trade/warehouse/warehouse';
import type { WarehousePicture } from '#/trade/warehouse/warehousePictures';

interface Container {
  containerNum: number;
  containerCode: string;
  containerName: string;
  containerGroupNum: number;
  containerGroupName: string;
}

/** The baskets of one kind that a store has. */
export interface BasketInventoryLine extends Container {
  baskId?: number | string;
  /** The deposit for one basket. */
  containerPrice?: number;
  money?: number;
  qty: number;
}

/** The baskets of one kind, with the number of returned ones and of lost or broken ones. */
export interface ReturnedBaskets extends BasketInventoryLine {
  returnQty?: number;
  lossQty?: number;
}

interface BasketReturnLine extends Container, Warehouse {
  baskId: number | string;
  /** The number of baskets that the store had. */
  inventoryQty: number;
  returnQty: number;
  lossQty: number;
  price: number;
  money: number;
}

/** An application of a store to return baskets to its distribution centre. */
export interface BasketReturnOrder extends Warehouse {
  clientNum?: number;
  clientName?: string;
  createTime: string;
  updateTime: string;
  creator: string;
  updator: string;
  auditor: string;
  /** "YYYYMMDD" */
  bizday: string;
  /** The driver who takes the baskets. */
  driverNum?: number | string;
  basketReturnOrderDetails: BasketReturnLine[];
}

interface StoredReturnLine extends BasketReturnLine {
  basketReturnOrderFid: string;
  basketReturnOrderDetailNum: number;
  /** The numbers confirmed by the centre. */
  returnConfirmQty?: number;
  lossConfirmQty?: number;
}

export interface StoredBasketReturn extends Omit<BasketReturnOrder, 'basketReturnOrderDetails'> {
  basketReturnOrderFid: string;
  stateCode: number;
  stateName: string;
  auditTime?: string;
  handleTime?: string;
  handler?: string;
  /** The reason of a refusal. */
  reason?: string;
  driverName?: string;
  driverPhone?: string;
  wmsAttachementDTOS?: WarehousePicture[];
  basketReturnOrderDetails: StoredReturnLine[];
}

const counted = (quantity: number | undefined): number => Number(quantity) || 0;

/** Returns the application for the returned and lost baskets. */
export function createBasketReturn(baskets: readonly ReturnedBaskets[], client: CentreClient): BasketReturnOrder {
  const { userName } = getSession().user;
  const warehouse = warehouseOf(client.branchNum);
  const now = dayjs(serverNow());
  const time = now.format('YYYY-MM-DD HH:mm:ss');
  return {
    ...warehouse,
    clientNum: client.wmsClientNum,
    clientName: client.wmsClientName,
    createTime: time,
    updateTime: time,
    creator: userName,
    updator: userName,
    auditor: userName,
    bizday: now.format('YYYYMMDD'),
    basketReturnOrderDetails: baskets
      .filter(({ returnQty, lossQty }) => counted(returnQty) > 0 || counted(lossQty) > 0)
      .map((basket) => ({
        ...warehouse,
        baskId: basket.baskId || '',
        containerCode: basket.containerCode,
        containerGroupName: basket.containerGroupName,
        containerGroupNum: basket.containerGroupNum,
        containerName: basket.containerName,
        containerNum: basket.containerNum,
        inventoryQty: basket.qty,
        returnQty: counted(basket.returnQty),
        lossQty: counted(basket.lossQty),
        price: basket.containerPrice ?? 0,
        // `money` of the stock is the value of all baskets, so it is worked out again.
        money: round(product(basket.containerPrice ?? 0, counted(basket.returnQty)), 4),
      })),
  };
}

const VOID = '制单|审核|作废';
type State = Pick<StoredBasketReturn, 'stateCode' | 'stateName'>;

/** Whether the store has voided the application itself. */
export const isVoided = ({ stateCode, stateName }: State): boolean => stateCode === 11 && stateName === VOID;

/** Returns the state as shown to the store, or an empty text for an unknown one. */
export function basketReturnState(state: State): string {
  const names: Record<number, string> = {
    3: $t({ defaultMessage: '待批复' }),
    7: $t({ defaultMessage: '已同意' }),
    11: isVoided(state) ? $t({ defaultMessage: '已作废' }) : $t({ defaultMessage: '已拒绝' }),
    19: $t({ defaultMessage: '已失效' }),
  };
  return names[state.stateCode] ?? '';
}
