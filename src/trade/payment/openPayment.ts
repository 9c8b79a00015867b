import { StackActions } from '@react-navigation/native';
import { confirm } from '#/components/overlay/ask';
import { during } from '#/components/overlay/during';
import { Modal } from '#/components/overlay/Modal';
import { tellFailure } from '#/components/overlay/tellFailure';
import type { DocumentStore } from '#/documents/documentStore';
import { hasUnsavedChanges } from '#/documents/openDocument';
import {
  type FundReceiptOrder,
  getUncheckedReceiptOrders,
  queryReceiptDetail,
} from '#/services/fund/fundPaymentService';
import { navigate, navigationRef } from '#/services/navigation/rootNavigation';
import { APP_TYPE_FUND } from '#/services/platform/appConstants';
import { noRight } from '#/services/rights/may';
import { getSession } from '#/services/session/session';
import type { UnionUser } from '#/services/session/unionUser';
import { $t } from '#/services/text/intl';

/** Returns why the user can't pay, or false. */
type PayerCheck = (payer: UnionUser) => string | false;

const hasFundApp: PayerCheck = ({ app_types }) =>
  !app_types.includes(APP_TYPE_FUND) &&
  $t({ defaultMessage: '当前账号无付款权限，请联系管理员或使用有付款权限的该门店账号进行付款' });
const hasGroup: PayerCheck = ({ group }) => !group && noRight();
const clientHasGroup: PayerCheck = ({ group }) =>
  !group && $t({ defaultMessage: '当前用户无法付款，请切换至上级主批发客户进行操作' });
const hasRight: PayerCheck = ({ authorities }) =>
  !authorities.includes('付款单管理') && $t({ defaultMessage: '付款单管理模块无权限，请联系管理员' });

/** The checks before a payment, by the place where it starts. They run in this order. */
const checks = {
  /** The result page of a new requisition. */
  newRequisition: [hasFundApp, hasGroup, hasRight],
  /** A requisition opened from a list. */
  savedRequisition: [hasGroup, hasRight],
  /** The result page of a client's new order. */
  newClientOrder: [hasFundApp, hasRight],
  /** A client's order opened from a list. */
  savedClientOrder: [clientHasGroup, hasRight],
} satisfies Record<string, PayerCheck[]>;

/** Returns whether the user may pay, and shows what is missing. */
export function checkPayer(from: keyof typeof checks): boolean {
  const payer = getSession().unionUser;
  const refusal = checks[from].map((check) => check(payer)).find(Boolean);
  if (refusal) Modal.error(refusal);
  return !refusal;
}

export interface PaymentParams {
  /** Only the id is used, as the screen reads the order again. */
  order: Pick<FundReceiptOrder, 'id'>;
  /** Runs when the payment has changed the document behind the order. */
  refresh?: (isPaid: boolean) => void;
  /** Whether the payer comes from the linked order. The screen then doesn't offer to open that order. */
  disabledRedirectModal?: boolean;
}

async function openFound(
  find: () => Promise<FundReceiptOrder | undefined>,
  refresh: PaymentParams['refresh'],
): Promise<void> {
  try {
    const order = await during($t({ defaultMessage: '加载中' }), find());
    if (order) navigate('fund/receipts/order', { order, refresh });
    else Modal.error($t({ defaultMessage: '不显示付款方式非资金归集付款单' }));
  } catch (error) {
    tellFailure(error);
  }
}

/**
 * Opens the payment order created by a save, for "前往付款". With `overList` all screens above the home page are closed
 * first, and the list of payment orders opens below.
 */
export function openNewPayment(
  fundPaymentId: string,
  { overList, refresh }: { overList?: boolean; refresh?: PaymentParams['refresh'] } = {},
): Promise<void> {
  if (overList) {
    navigationRef.dispatch(StackActions.popToTop());
    navigate('fund/receipts/orders');
  }
  return openFound(async () => {
    const [unpaid] = await getUncheckedReceiptOrders({ id: fundPaymentId, state: 'CREATED', business_type: '商品' });
    // After the payment a further press shows the paid order.
    return unpaid ?? (await getUncheckedReceiptOrders({ id: fundPaymentId }))[0];
  }, refresh);
}

/**
 * Opens the payment of a saved document, for "付款". The payment order is for the saved lines, so `reload` drops unsaved
 * changes after a question.
 */
export async function paySavedDocument<State>(
  document: DocumentStore<State>,
  orderFid: string,
  reload: () => void,
): Promise<void> {
  const goesOn =
    !hasUnsavedChanges(document) ||
    (await confirm($t({ defaultMessage: '修改尚未保存，付款按已保存的单据进行，修改将丢失。是否继续？' })));
  if (goesOn) await openPaymentOf(orderFid, reload);
}

/** Returns the unpaid payment order of a saved document, for use after the reply with its id was lost. */
export async function findPaymentOf(orderFid: string): Promise<string | undefined> {
  const order = await queryReceiptDetail(orderFid);
  return order?.pay_type === 'NO_PAY' || order?.pay_type === 'CANCEL_PAY' ? order.id : undefined;
}

/** Tells a user who has left the document that it still has to be paid. Otherwise it would lapse unnoticed. */
export async function tellUnpaid(showResult: () => void): Promise<void> {
  const question = $t({ defaultMessage: '单据已保存，但余额不足，付款后才会处理。是否前往付款？' });
  if (await confirm(question, { ok: $t({ defaultMessage: '前往付款' }) })) showResult();
}

/** Opens the payment order of a saved document, for "付款单". */
const openPaymentOf = (orderFid: string, refresh?: () => void): Promise<void> =>
  openFound(() => queryReceiptDetail(orderFid), refresh);
