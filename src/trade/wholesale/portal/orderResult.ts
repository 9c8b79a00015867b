import { type SavedLink, savedAs } from '#/documents/resultPage';
import type { Saved } from '#/documents/savedKind';
import { navigate, replace } from '#/services/navigation/rootNavigation';
import { getSession } from '#/services/session/session';
import { $t } from '#/services/text/intl';
import type { BookingState } from '#/trade/wholesale/booking/wholesaleDrafts';
import { shownAmountText } from '#/trade/wholesale/portal/cartMoney';
import { beginClientOrder, cart } from '#/trade/wholesale/portal/dealerCart';
import type { SavedWholesaleOrder } from '#/trade/wholesale/wholesaleService';

/** How the sending of an order has ended. */
export interface OrderResult {
  type: 'success' | 'fail';
  title: string;
  /** The order, which can be opened from here. */
  document?: SavedLink;
  message?: string;
  /** The payment that the order waits for. */
  fundPaymentId?: string;
  /** The order was changed in its own screen, and not sent out of the cart. */
  isFromOrder?: boolean;
  /** Runs once the page is seen. */
  didFocus?: () => void;
}

type SavedOrder = Pick<Saved<BookingState, SavedWholesaleOrder>, 'doc' | 'reply' | 'number' | 'how'>;

/** What the client reads after an order was saved: without enough balance it has to be paid first. */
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
    // Says that the order exists: clients who don't know it send another one.
    document: document && { ...document, state: $t({ defaultMessage: '待付款' }) },
  } as const;
  return doc.order.branchNum === getSession().user.branchNum
    ? { ...short, fundPaymentId }
    : { ...short, message: $t({ defaultMessage: '请联系门店进行付款' }) };
}

/** The cart was sent. It is made ready for the next order once the result is seen. */
export const showCartResult = ({ clear, ...saved }: SavedOrder & { clear: () => void }): void =>
  navigate('dealer/result', {
    ...resultOf(saved),
    didFocus() {
      clear();
      if (!cart.get().order.storehouseNum) void beginClientOrder();
    },
  });

/** The result takes the place of the order's own screen, which would show what it was. */
export const replaceByResult = (saved: SavedOrder): void =>
  replace('dealer/result', { ...resultOf(saved), isFromOrder: true });
