import dayjs from 'dayjs';
import { backOffice } from '#/services/http/calls';
import { getSession } from '#/services/session/session';
import { $t } from '#/services/text/intl';
import { type Cart, cartSlice, numbered } from '#/trade/requisition/cart';
import { offeredGoods } from '#/trade/requisition/goodsQuery';
import { atRequestPolicyPrice } from '#/trade/requisition/policyPrices';
import { getTransferPolicy } from '#/trade/requisition/requestGoodsService';
import { createRequestLine, orderedRequestLine } from '#/trade/requisition/requestLine';

const orders = backOffice('/vireon-center/v2/chain/requestOrder', 'content');

/** The goods that the guide considers. */
export const Scope = { all: 1, categories: 3, template: 5, notRequested: 6, sold: 8, created: 9 } as const;
/** The rule for the proposed quantities. */
export const Rule = { fixed: '1', soldInDays: '5', soldInMonths: '6', soldADay: '7', suggested: '8' } as const;

/** The shop's entries for the guide. */
export interface GuideForm {
  branchNum: number;
  branchName: string;
  outBranchNum: number;
  /** The back office creates the requisition by itself. */
  isAutomatic: boolean;
  scope: number;
  /** Codes of the chosen categories. */
  categories: string[];
  flag?: { value: number; label: string };
  dayUnRequest?: number;
  dateFrom: string;
  dateTo: string;
  rule: string;
  /** The number of days or months, as typed. */
  numday: string;
  requestUseQty?: number;
  requestBranchInventory?: number;
  requestBatchId?: number;
}

interface GuideRequest {
  appUserNum: number;
  branchNum: number;
  outBranchNum: number;
  itemType: number;
  inventory: false;
  requestType: number;
  requestBatchId?: number;
  requestUseQty?: number;
  requestBranchInventory?: number;
  categoryCodes?: string[];
  itemFlagNum?: number;
  dayUnRequest?: number;
  dateFrom?: string;
  dateTo?: string;
  month?: number;
  day?: number;
}

const isInDays = (rule: string): boolean => rule === Rule.soldInDays || rule === Rule.soldADay;

/** Returns a message about a missing entry. */
export function missingInGuide({ scope, categories, flag, dayUnRequest, rule, numday }: GuideForm): string | undefined {
  if (scope === Scope.categories && !categories.length) return $t({ defaultMessage: '请选择商品类别' });
  if (scope === Scope.template && !flag) return $t({ defaultMessage: '请选择商品查询模板' });
  if (scope === Scope.notRequested && !dayUnRequest) return $t({ defaultMessage: '请输入大于0的天数' });
  const isInMonths = rule === Rule.soldInMonths;
  if ((isInMonths || isInDays(rule)) && !numday) return $t({ defaultMessage: '请输入数字' });
  if (isInMonths && !/^([1-9]|1[0-2])$/.test(numday)) return $t({ defaultMessage: '请输入1-12正整数' });
  if (isInDays(rule) && !/^[1-9]\d*$/.test(numday)) return $t({ defaultMessage: '请输入正整数' });
  return undefined;
}

const startOf = (day: string): string => dayjs(day).format('YYYY-MM-DD 00:00:00');

export function guideRequest(form: GuideForm): GuideRequest {
  const { scope, rule } = form;
  const dates = { dateFrom: startOf(form.dateFrom), dateTo: startOf(form.dateTo) };
  const ofScope: Record<number, Partial<GuideRequest>> = {
    [Scope.categories]: { categoryCodes: form.categories },
    [Scope.template]: { itemFlagNum: form.flag?.value },
    [Scope.notRequested]: { dayUnRequest: form.dayUnRequest },
    [Scope.sold]: dates,
    [Scope.created]: dates,
  };
  const number = Number(form.numday);
  const ofRule: Record<string, Partial<GuideRequest>> = {
    [Rule.fixed]: { requestUseQty: form.requestUseQty },
    [Rule.soldInDays]: { day: number },
    [Rule.soldInMonths]: { month: number },
    [Rule.soldADay]: { day: number },
  };
  const ignoresStock = rule === Rule.fixed || rule === Rule.suggested || scope === Scope.sold;
  return {
    appUserNum: Number(getSession().user.userId),
    branchNum: form.branchNum,
    outBranchNum: form.outBranchNum,
    itemType: scope,
    inventory: false,
    requestType: Number(rule),
    requestBatchId: form.requestBatchId || undefined,
    ...(!ignoresStock && { requestBranchInventory: form.requestBranchInventory }),
    ...ofScope[scope],
    ...ofRule[rule],
  };
}

/** The back office's proposal for one product. */
interface Proposal {
  itemNum: number;
  itemUseQty: number;
  itemUseRate: number;
}
const requestOrderunAuto = orders.postList<Proposal, GuideRequest>('/unAuto');

interface AutomaticRequest {
  branchNum: number;
  centerBranchNum: number;
  appUserDTO: {
    appUserCode: string;
    appUserName: string;
    appUserNum: number;
    appUserSystem: 'Tamblo零售APP';
    branchNum: number;
  };
}
const makeOrder = orders.post<unknown, AutomaticRequest>('/auto');
/** Lets the back office create the requisition. */
export function requestOrderAuto({ branchNum, outBranchNum }: Pick<GuideForm, 'branchNum' | 'outBranchNum'>) {
  const { user } = getSession();
  return makeOrder({
    branchNum,
    centerBranchNum: outBranchNum,
    appUserDTO: {
      appUserCode: user.userCode,
      appUserName: user.userName,
      appUserNum: Number(user.userId),
      appUserSystem: 'Tamblo零售APP',
      branchNum: user.branchNum,
    },
  });
}

/**
 * Returns the requisition that the guide proposes. Goods with the quantity 0 stay, so that the shop can still order
 * them.
 */
export async function proposeRequisition(form: GuideForm): Promise<Cart> {
  const missing = missingInGuide(form);
  if (missing) throw new Error(missing);
  const found = await requestOrderunAuto(guideRequest(form));
  const proposals = form.rule === Rule.suggested ? found.filter(({ itemUseQty }) => itemUseQty > 0) : found;
  if (!proposals.length) throw new Error($t({ defaultMessage: '没有找到补货商品' }));
  const { branchNum, branchName, outBranchNum, requestBatchId } = form;
  const [goods, policy] = await Promise.all([
    offeredGoods(proposals, { queryAll: true, branchNum, centerBranchNum: outBranchNum }),
    getTransferPolicy({ branchNum, outBranchNum }),
  ]);
  const { user, setting } = getSession();
  const proposed = new Map(proposals.map((proposal) => [proposal.itemNum, proposal]));
  const lines = [...goods.values()].map((item) => {
    const proposal = proposed.get(item.itemNum);
    const line = proposal
      ? orderedRequestLine(item, { ...proposal, count: proposal.itemUseQty })
      : createRequestLine(item);
    return atRequestPolicyPrice(line, policy, setting);
  });
  return {
    ...cartSlice.initialState,
    orderAuditor: user.userName,
    orderCreator: user.userName,
    branchNum,
    branchName,
    outBranchNum,
    requestBatchId,
    isUnAuto: true,
    policy,
    details: numbered(lines),
  };
}
