import { confirmKnowing } from '#/documents/auditQuestion';
import { holdSameGoods } from '#/documents/sameGoods';
import type { DocumentCheck, SavedKind } from '#/documents/savedKind';
import { showsWhatIsLeft } from '#/documents/takenUpAgain';
import { goodsNamed } from '#/documents/unusual';
import { paging } from '#/services/http/paging';
import { getSession } from '#/services/session/session';
import { $t } from '#/services/text/intl';
import {
  batchSaveInOrders,
  batchSaveOutOrders,
  getTransferInOrder,
  getTransferResults,
  isTransferIn,
} from '#/trade/transfer/in/chainTransferService';
import { isReceived } from '#/trade/transfer/in/mergedLines';
import { leftByOthers, readReceiptNow } from '#/trade/transfer/in/readReceipt';
import { isAsSent, isShort, receivingRules } from '#/trade/transfer/in/receiptLines';
import { receivedGoods } from '#/trade/transfer/in/receivedGoods';
import { hasOpenLines, splitReceipt, stageReceipt } from '#/trade/transfer/in/splitReceipt';
import type { TransferReceiving } from '#/trade/transfer/in/transferConfirm';

const isUnchanged: DocumentCheck<TransferReceiving> = ({ items }) =>
  !receivingRules().isFixed ||
  items.every(isAsSent) ||
  $t({ defaultMessage: '开启参数“调入单根据调出单生成不允许修改”时，不允许修改实收数量。' });

const hasReceived: DocumentCheck<TransferReceiving> = (receipt) =>
  splitReceipt(receipt).length > 0 || $t({ defaultMessage: '请填写收货数量并确认' });

/** The question before a receipt goes out says what would be left behind. */
function question(receipt: TransferReceiving, audit: boolean): string {
  const received = new Set(splitReceipt(receipt).map(({ orderFid }) => orderFid));
  const left = [...receipt.orders.keys()].filter((orderFid) => !received.has(orderFid));
  if (left.length) {
    return $t(
      { defaultMessage: '单据{numbers}收货数量为0,提交后将不做处理,请确认是否提交' },
      { numbers: left.join(',') },
    );
  }
  if (hasOpenLines(receipt)) return $t({ defaultMessage: '存在未收货商品，是否继续' });
  return audit ? $t({ defaultMessage: '请确认是否审核调入单?' }) : $t({ defaultMessage: '请确认是否保存调入单?' });
}

/** What has been made of a document so far: transfer-in orders of a transfer-out order, or the audit of one of its own. */
async function madeOf(orderFid: string): Promise<string[]> {
  if (isTransferIn(orderFid)) return (await getTransferInOrder(orderFid)).orderState === 1 ? [] : [orderFid];
  const documents = await getTransferResults(orderFid, paging(1, 100));
  return documents.filter(({ orderType }) => orderType === '调入单').map((made) => made.orderFid);
}

/** Names the goods that aren't ticked, and the ticked ones of which less has come. */
function openGoods({ items }: TransferReceiving): (string | false)[] {
  const unticked = items.filter(({ confirmed }) => !confirmed);
  const short = items.filter((line) => line.confirmed && isShort(line));
  return [
    unticked.length > 0 && $t({ defaultMessage: '未确认：{goods}' }, { goods: goodsNamed(unticked) }),
    short.length > 0 && $t({ defaultMessage: '少收：{goods}' }, { goods: goodsNamed(short) }),
  ];
}

const asksToReceive: DocumentCheck<TransferReceiving> = async (receipt, { audit }) => {
  const { warnings = [], ...booked } = receivedGoods(splitReceipt(receipt));
  return confirmKnowing(question(receipt, audit), {
    ...booked,
    count: receipt.items.filter(isReceived).length,
    warnings: [...openGoods(receipt), ...warnings],
  });
};

/** The storehouse that the user has chosen for what arrives. It belongs to their own branch. */
function ownStorehouse({ orders }: TransferReceiving): number | undefined {
  const { user, preferences } = getSession();
  const isOwn = [...orders.values()].every(({ branchNum }) => branchNum === user.branchNum);
  return (isOwn && preferences.storehouse.transferIn) || undefined;
}

/** How transfers that are received together are saved: all in one call, so that there is no number to save them under. */
export const transferReceiptKind: SavedKind<TransferReceiving, unknown> = {
  pieces: (receipt) => splitReceipt(receipt).length || 1,
  async find(receipt) {
    const made = (await Promise.all(receipt.orderFids.map(madeOf))).flat();
    const received = splitReceipt(receipt);
    return made.map((number) => ({
      number,
      async holds() {
        const { outOrderFid, details } = await getTransferInOrder(number);
        const own = received.find(({ orderFid }) => orderFid === number || orderFid === outOrderFid);
        if (own && holdSameGoods(details, own.details)) return true;
        // A colleague may have received a part of it. Whether the rest has arrived is for the user to say.
        throw new Error(`${number} holds other goods`);
      },
    }));
  },
  savesOnce: true,
  checks: [isUnchanged, hasReceived, showsWhatIsLeft(readReceiptNow, leftByOthers), asksToReceive],
  send(receipt, { audit }) {
    const { user } = getSession();
    const { keepsStaged, byHand } = receivingRules();
    const orders = audit || !keepsStaged ? splitReceipt(receipt) : stageReceipt(receipt, byHand);
    const extra = { isAudit: audit, orderAuditor: audit ? user.userName : '' };
    return isTransferIn(orders[0]?.orderFid)
      ? batchSaveInOrders(orders, extra, user)
      : batchSaveOutOrders(orders, { ...extra, storehouseNum: ownStorehouse(receipt) }, user);
  },
};
