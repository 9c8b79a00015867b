import { CardPress } from '#/components/button/CardPress';
import { GoodsView } from '#/components/goods/GoodsView';
import { useGoodsLayout } from '#/components/hooks/useGoodsLayout';
import { useRequest } from '#/components/hooks/useRequest';
import { SetAmount } from '#/components/input/SetAmount';
import { useDocumentState } from '#/documents/documentStore';
import { EnteredQuantity } from '#/documents/EnteredQuantity';
import { PricedAmount } from '#/documents/PricedAmount';
import { applyFor, openApplicationGoods } from '#/screens/vio/internal-apply/applyFor';
import { quantityBounds } from '#/services/documents/quantityBounds';
import type { GoodsRecord } from '#/services/goods/records';
import { may } from '#/services/rights/may';
import { useSession } from '#/services/session/session';
import { type Application, applicationPrice } from '#/trade/transfer/application/applicationDocument';

interface Props {
  application: Application;
  goods: GoodsRecord;
}

/** Shows a product that a shop can apply for, with the quantity in the application. */
export function ApplyGoodsRow({ application, goods }: Props) {
  const line = useDocumentState(application, ({ order }) =>
    order.innerOrderDetails.find(({ itemNum }) => itemNum === goods.itemNum),
  );
  const setting = useSession((state) => state.setting);
  const authority = useDocumentState(application, ({ order }) => applicationPrice(order));
  const layout = useGoodsLayout('innerOrder', goods, undefined, !may(authority));
  const { run } = useRequest(applyFor, { toast: false, throttleInterval: 0 });
  const { run: open } = useRequest(openApplicationGoods, { toast: false });
  return (
    <CardPress onPress={() => void open(application, goods)}>
      <GoodsView itemName={goods.itemName} posImageDTOS={goods.posImageDTOS} extra={layout}>
        <PricedAmount
          price={line && <EnteredQuantity quantity={line.innerOrderDetailUseQty} unit={line.innerOrderDetailUseUnit} />}
        >
          <SetAmount
            {...quantityBounds('application', setting)}
            value={line?.innerOrderDetailUseQty ?? 0}
            onChange={(wanted) => void run(application, goods, wanted)}
          />
        </PricedAmount>
      </GoodsView>
    </CardPress>
  );
}
