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
import { leftByOthers, readReceiptNow } from '#/trade/transfer/in/readReceipt';
import { arrivingTransfers, isAsSent, receivingRules } from '#/trade/transfer/in/receiptLines';
import { receivedGoods } from '#/trade/transfer/in/receivedGoods';
import { isReceived } from '#/trade/transfer/in/receivedLine';
import { hasOpenLines, splitReceipt, stageReceipt } from '#/trade/transfer/in/splitReceipt';
import type { TransferReceiving } from '#/trade/transfer/in/transferConfirm';

const isUnchanged: DocumentCheck<TransferReceiving> = ({ items }) =>
  !receivingRules().isFixed ||
  items.every((line) => !line.confirmed || isAsSent(line)) ||
  $t({ defaultMessage: '开启参数“调入单根据调出单生成不允许修改”时，不允许修改实收数量。' });

const hasReceived: DocumentCheck<TransferReceiving> = (receipt) =>
  splitReceipt(receipt).length > 0 || $t({ defaultMessage: '请填写收货数量并确认' });

/** Returns the question before a save. It names orders without received goods, or says that goods are missing. */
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

/**
 * Returns the results of a document so far: the transfer-in orders of a transfer-out order, or an audited transfer-in
 * order itself.
 */
async function madeOf(orderFid: string): Promise<string[]> {
  if (isTransferIn(orderFid)) return (await getTransferInOrder(orderFid)).orderState === 1 ? [] : [orderFid];
  const documents = await getTransferResults(orderFid, paging(1, 100));
  return documents.filter(({ orderType }) => orderType === '调入单').map((made) => made.orderFid);
}

/** Names goods that aren't ticked, and ticked goods with less than the sent quantity. */
function openGoods({ items }: TransferReceiving): (string | false)[] {
  const unticked = items.filter(({ confirmed }) => !confirmed);
  const short = items.filter((line) => line.confirmed && arrivingTransfers.isShort(line));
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

/** Returns the user's storehouse for received goods. It only applies to the user's own branch. */
function ownStorehouse({ orders }: TransferReceiving): number | undefined {
  const { user, preferences } = getSession();
  const isOwn = [...orders.values()].every(({ branchNum }) => branchNum === user.branchNum);
  return (isOwn && preferences.storehouse.transferIn) || undefined;
}

/** How transfers that are received together are saved. All go out in one call, so the save has no document number. */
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
        // Others may have received a part of the document. The user decides whether the rest has arrived.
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
