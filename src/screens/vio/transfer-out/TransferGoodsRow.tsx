import { CardPress } from '#/components/button/CardPress';
import { GoodsView } from '#/components/goods/GoodsView';
import { useGoodsLayout } from '#/components/hooks/useGoodsLayout';
import { SetAmount } from '#/components/input/SetAmount';
import { Price } from '#/components/money/Price';
import { useDocumentState } from '#/documents/documentStore';
import { listedLine } from '#/documents/matchingLine';
import { PricedAmount } from '#/documents/PricedAmount';
import { quantityBounds } from '#/services/documents/quantityBounds';
import type { GoodsRecord } from '#/services/goods/records';
import { navigate } from '#/services/navigation/rootNavigation';
import { may } from '#/services/rights/may';
import { useSession } from '#/services/session/session';
import { changeTransferQty, priceAuthority, type Transfer } from '#/trade/transfer/out/transferDocument';
import { getTransferUse } from '#/trade/transfer/out/transferPrices';

/** Shows a product with the quantity in the transfer. */
export function TransferGoodsRow({ transfer, goods }: { transfer: Transfer; goods: GoodsRecord }) {
  const setting = useSession((state) => state.setting);
  const unitType = useDocumentState(transfer, ({ order }) => order.unitType);
  const authority = useDocumentState(transfer, ({ order }) => priceAuthority(order));
  const line = useDocumentState(transfer, ({ order }) => listedLine(order.details, goods));
  const layout = useGoodsLayout('transferOut', goods, undefined, !may(authority));
  const { itemUsePrice, itemUseUnit } = line ?? getTransferUse(goods, setting, unitType);

  return (
    <CardPress onPress={() => navigate('vio/transfer-out/detail', { goods, doc: transfer.key })}>
      <GoodsView itemName={goods.itemName} posImageDTOS={goods.posImageDTOS} extra={layout}>
        <PricedAmount price={<Price price={itemUsePrice} unit={itemUseUnit} authority={authority} />}>
          <SetAmount
            value={line?.itemUseQty ?? 0}
            {...quantityBounds('transfer', setting, line?.itemUseQty)}
            onChange={(quantity) => changeTransferQty(transfer, goods, line, quantity)}
          />
        </PricedAmount>
      </GoodsView>
    </CardPress>
  );
}
