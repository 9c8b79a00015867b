import { Linking, Platform } from 'react-native';
import { expo } from '#/../app.json';
import type { PushMessage } from '#/app/pushTypes';
import { during } from '#/components/overlay/during';
import { tellFailure } from '#/components/overlay/tellFailure';
import { sunmiPrint } from '#/devices/printing/builtInPrinter';
import { getESC } from '#/devices/printing/onlineOrderSlip';
import { playSound } from '#/devices/sound/playSound';
import type { Sound } from '#/devices/sound/sounds';
import { processError } from '#/services/diagnostics/crashReport';
import { type OmsShopOrder, onlineorderFindOms } from '#/services/mall/omsOrderService';
import { zorvaneUserManagementRead } from '#/services/mall/zorvaneUserService';
import { hasRoute, navigate } from '#/services/navigation/rootNavigation';
import type { OpenScreen } from '#/services/navigation/routes';
import { deviceEvents } from '#/services/platform/deviceEvents';
import { getSession } from '#/services/session/session';
import { $t } from '#/services/text/intl';
import { getMessageDetails } from '#/trade/message/messages';
import { readNotice } from '#/trade/message/notices';
import { readCalendarOrder } from '#/trade/requisition/calendarOrder';

type Extras = PushMessage['extras'];

/** Opens a screen. Notices may name screens that this version lacks. */
const open: OpenScreen = (name, params?: object) => {
  if (!hasRoute(name)) throw new Error($t({ defaultMessage: '当前版本暂不支持查看此消息' }));
  (navigate as (name: string, params?: object) => void)(name, params);
};

/** What the app does with a kind of notice: the sound, the automatic print, and the screen that a tap opens. */
interface MessageKind {
  sound?: Sound;
  prints?: boolean;
  /** The event that makes lists load again. */
  renews?: 'MESSAGES_UPDATED' | 'ORDERS_CHANGED';
  open?: (extras: Extras) => unknown;
}

const kinds: Record<string, MessageKind> = {
  MESSAGE: { renews: 'MESSAGES_UPDATED', open: () => open('message/list') },
  FUND: { open: () => open('fund/receipts/orders') },
  FUND_CONTACT: { open: () => open('fund/contact/list', {}) },
  NEW_ORDER_COUNT: {
    renews: 'ORDERS_CHANGED',
    sound: 'newOrder',
    prints: true,
    open: () => open('oms/online-order-v2/list', {}),
  },
  NEW_ORDER: { renews: 'ORDERS_CHANGED', sound: 'newOrder', prints: true, open: openOnlineOrder },
  REFUND_ORDER: { renews: 'ORDERS_CHANGED', sound: 'refundOrder', open: openOnlineOrder },
  EXCEPTION_ORDER: { renews: 'ORDERS_CHANGED', sound: 'exceptionOrder', open: openOnlineOrder },
  REQUEST_CALENDAR: { renews: 'MESSAGES_UPDATED', open: openCalendarOrder },
  CENTER_NOTICE: { open: openNotice },
  INNER_ORDER_NOTICE: { open: openInnerOrder },
  PRICE_ADJUSTMENT: { open: openPriceAdjustment },
  SUPPLIER_PURCHASE_ORDER_NOTICE: { sound: 'newOrder' },
};

function complain(error: unknown, { title, summary, extras }: PushMessage, userId: string): void {
  tellFailure(error);
  processError(error, '消息通知异常', { title, body: summary, extra: extras, userId });
}

/** Plays the sound of a new notice and prints its order. It opens no screen, as the user may be working. */
export async function messageArrived(message: PushMessage, alias: string): Promise<void> {
  try {
    const { sound, prints, renews } = kinds[message.extras.TYPE ?? ''] ?? {};
    if (renews) deviceEvents.emit(renews);
    if (sound) playSound(sound).catch(console.warn);
    if (prints && getSession().preferences.onlineOrderAutoPrint) printOnlineOrder(message.extras).catch(console.warn);
  } catch (error) {
    complain(error, message, alias);
  }
}

/** Opens the screen for a notice. */
export async function messageTapped(message: PushMessage, alias: string): Promise<void> {
  try {
    // Brings the app to the front.
    if (Platform.OS === 'android') await Linking.openURL(`${expo.scheme}://shop`);
    const opening = Promise.resolve(kinds[message.extras.TYPE ?? '']?.open?.(message.extras));
    // The screen is covered, as the notice would otherwise open above what the user has gone on with.
    await during($t({ defaultMessage: '正在跳转中' }), opening);
  } catch (error) {
    complain(error, message, alias);
  }
}

// Online orders

type OutsideOrder = OmsShopOrder & { id: string | number };

async function findOutsideOrder({ id, book_code, branch_num, oms2 }: Extras): Promise<OutsideOrder> {
  const query = { display_order_id: id, book_code, branch_num, platform: [1, 2, 3], channel: 1 };
  // If nothing is found, the service may leave out the list or the whole page.
  const found = oms2 ? (await onlineorderFindOms(query))?.data : undefined;
  const order = found?.[0] as OutsideOrder | undefined;
  if (!order) throw new Error($t({ defaultMessage: '未查询到订单信息' }));
  return order;
}

/** Orders of the online mall have no slip. */
async function printOnlineOrder(extras: Extras): Promise<void> {
  if (!extras.zor2) await sunmiPrint(getESC(await findOutsideOrder(extras)));
}

async function openOnlineOrder(extras: Extras): Promise<void> {
  if (extras.zor2) await openMallOrder(extras.id ?? '');
  else open('oms/oms-orders/order', { id: (await findOutsideOrder(extras)).id });
}

async function openMallOrder(id: string): Promise<void> {
  if (id.startsWith('RW')) open('zorvane/refund-order-v2/refund-order-detail', { id });
  else if (id.startsWith('WE')) {
    const managed = await zorvaneUserManagementRead();
    const branch_id = managed.all_branch ? undefined : managed.id;
    open('zorvane/zorvane-mall-order/sale-order-detail', { id, branch_id });
  }
}

// Documents and messages

async function openNotice({ id = '' }: Extras): Promise<void> {
  open('homepage/notice', { notice: await readNotice(id) });
}

async function openPriceAdjustment({ message_board_id: messageBoardId = '' }: Extras): Promise<void> {
  const mails = await getMessageDetails({ receiverUserNum: Number(getSession().user.userId), messageBoardId });
  const [first] = mails ?? [];
  if (!first) throw new Error($t({ defaultMessage: '调价单通知详情不存在' }));
  const { messageBoardDetails, messageBoardSubject, appUserNum, messageBoardSender } = first;
  open('message/detail', {
    id: messageBoardId,
    mails,
    mail: {
      messageBoardDetails: messageBoardDetails.find((detail) => String(detail.messageBoardId) === messageBoardId),
      messageBoardSubject,
      messageBoardId: first.messageBoardId,
      appUserNum,
      messageReceiver: messageBoardSender,
    },
  });
}

async function openInnerOrder({ id = '' }: Extras): Promise<void> {
  open('vio/internal-apply/order-info', { id });
}

async function openCalendarOrder({ id: requestBatchId = '', branch_num, center_branch_num }: Extras): Promise<void> {
  const branches = { branchNum: Number(branch_num), outBranchNum: Number(center_branch_num) };
  open('vio/request-calendar/order', await readCalendarOrder({ requestBatchId, ...branches }));
}
