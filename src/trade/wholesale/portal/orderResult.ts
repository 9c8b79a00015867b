import { type SavedLink, savedAs } from '#/documents/resultPage';
import type { Saved } from '#/documents/savedKind';
import { navigate, replace } from '#/services/navigation/rootNavigation';
import { getSession } from '#/services/session/session';
import { $t } from '#/services/text/intl';
import type { BookingState } from '#/trade/wholesale/booking/wholesaleDrafts';
import { shownAmountText } from '#/trade/wholesale/portal/cartMoney';
import { beginClientOrder, cart } from '#/trade/wholesale/portal/dealerCart';
import type { SavedWholesaleOrder } from '#/trade/wholesale/wholesaleService';

/** The result of sending an order. */
export interface OrderResult {
  type: 'success' | 'fail';
  title: string;
  /** A link to the saved order. */
  document?: SavedLink;
  message?: string;
  /** The payment to make for the order. */
  fundPaymentId?: string;
  /** Whether the order was changed on its own screen instead of the cart. */
  isFromOrder?: boolean;
  /** Runs once the page is visible. */
  didFocus?: () => void;
}

type SavedOrder = Pick<Saved<BookingState, SavedWholesaleOrder>, 'doc' | 'reply' | 'number' | 'how'>;

/** Returns the result to show after an order was saved. If the balance is too low, the order has to be paid first. */
export function resultOf(saved: SavedOrder): OrderResult {
  const { doc, reply } = saved;
  const { fundPaymentId } = reply ?? {};
  const document = savedAs(cart, saved, (id) => navigate('dealer/order', { id }));
  if (!fundPaymentId) {
    const title = $t({ defaultMessage: '提交成功' });
    return { type: 'success', title, document, message: shownAmountText(doc) };
  }
  const short = {
    type: 'fail',
    title: $t({ defaultMessage: '余额不足' }),
    // Shows that the order exists, so that the client doesn't send it again.
    document: document && { ...document, state: $t({ defaultMessage: '待付款' }) },
  } as const;
  return doc.order.branchNum === getSession().user.branchNum
    ? { ...short, fundPaymentId }
    : { ...short, message: $t({ defaultMessage: '请联系门店进行付款' }) };
}

/** Returns the result of an order that was paid after it was sent. */
export const paidResult = ({ fundPaymentId: _, document, ...result }: OrderResult): OrderResult => ({
  ...result,
  type: 'success',
  title: $t({ defaultMessage: '提交成功' }),
  document: document && { ...document, state: undefined },
});

/** Shows the result after the cart was sent, and then prepares the cart for the next order. */
export const showCartResult = ({ clear, ...saved }: SavedOrder & { clear: () => void }): void =>
  navigate('dealer/result', {
    ...resultOf(saved),
    didFocus() {
      clear();
      if (!cart.get().order.storehouseNum) void beginClientOrder();
    },
  });

/** Replaces the order's own screen by the result, as the screen would show outdated data. */
export const replaceByResult = (saved: SavedOrder): void =>
  replace('dealer/result', { ...resultOf(saved), isFromOrder: true });
