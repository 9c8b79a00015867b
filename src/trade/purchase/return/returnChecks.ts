import { confirm } from '#/components/overlay/ask';
import { confirmGoods } from '#/documents/askAboutGoods';
import type { DocumentCheck } from '#/documents/savedKind';
import { isLotItem } from '#/services/goods/isLotItem';
import { $t } from '#/services/text/intl';
import type { ReturnOrderLine, ReturnState } from '#/trade/purchase/return/purchaseReturn';
import { isReturnLineConfirmed } from '#/trade/purchase/return/returnLines';
import { checkReceiveOrder, checkReturnPrices } from '#/trade/purchase/return/returnService';

type ReturnCheck = DocumentCheck<ReturnState>;
type Counts = (line: ReturnOrderLine) => boolean;

export const hasConfirmedReturnLine: ReturnCheck = ({ order }) =>
  order.details.some(isReturnLineConfirmed) || $t({ defaultMessage: '请先确认商品' });

/** Goods kept by lot are returned from one of their lots. */
export const hasLots =
  (counts: Counts = () => true): ReturnCheck =>
  ({ order: { details, branchNum } }) => {
    const lacking = details.find(
      (line) => counts(line) && isLotItem({ itemCostMode: line.itemCostMode, branchNum }) && !line.itemLotNumber,
    );
    return (
      !lacking || $t({ defaultMessage: '商品{itemName}未选择批次，请选择后再提交' }, { itemName: lacking.itemName })
    );
  };

/** Asks about prices above the agreed ones. If there are none, checks whether the receipt was returned before. */
export const isReturnUsual =
  (counts: Counts = () => true): ReturnCheck =>
  async ({ order }) => {
    const odd = await checkReturnPrices({ ...order, details: order.details.filter(counts) });
    if (odd.length) {
      const names = odd.map(({ itemName }) => itemName);
      return confirmGoods($t({ defaultMessage: '商品退货单价高于约定价格，请确认是否继续' }), names);
    }
    // After a first save the check would find this return itself.
    if (!order.receiveOrderFid || order.orderFid || order.attempt?.state === 'sent') return true;
    const earlier = await checkReceiveOrder({ receiveOrderFid: order.receiveOrderFid });
    if (!earlier.length) return true;
    return confirm(
      $t(
        { defaultMessage: '当前收货单已经生成过退货单{orderFids}，是否继续？' },
        { orderFids: earlier.join($t({ defaultMessage: '、' })) },
      ),
      { type: 'error' },
    );
  };
