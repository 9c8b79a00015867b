import { memo } from 'react';
import { useDocumentState } from '#/documents/documentStore';
import { keepChange } from '#/documents/keepChange';
import { quantityBounds } from '#/services/documents/quantityBounds';
import { getWholeSaleUseUnit } from '#/services/goods/wholesale';
import { isWholesaleClient } from '#/services/http/byUser';
import { useSession } from '#/services/session/session';
import { type Claim, saveClaimLine } from '#/trade/wholesale/claim/claim';
import { lineOfGoods, newClaimLine, openClaimGoods } from '#/trade/wholesale/claim/claimGoods';
import { changeClaimed, claimBounds } from '#/trade/wholesale/claim/claimRules';
import { wholesaleGoodsFacts } from '#/trade/wholesale/goodsFacts';
import { ReturnedGoods } from '#/trade/wholesale/return/ReturnedGoods';
import type { WholesaleGoods } from '#/trade/wholesale/wholesaleLines';

interface Props {
  claim: Claim;
  goods: WholesaleGoods;
}

/** Shows a product that a client may return, with the quantity in the application. */
export const ClaimGoodsCard = memo(function ClaimGoodsCard({ claim, goods }: Props) {
  const setting = useSession((state) => state.setting);
  const user = useSession((state) => state.user);
  const preferences = useSession((state) => state.preferences);
  const line = useDocumentState(claim, ({ order }) => lineOfGoods(order.whsInnerOrderDetails, goods));
  const unit = line ?? getWholeSaleUseUnit(goods, setting, user);
  const facts = isWholesaleClient()
    ? wholesaleGoodsFacts({ goods, line: unit, setting, user }, preferences.goodsLayout.wholesale)
    : undefined;
  const change = (useQty: number) => {
    if (!line && useQty <= 0) return;
    keepChange(changeClaimed(line ?? newClaimLine(goods), { useQty }), (changed) => saveClaimLine(claim, changed));
  };
  return (
    <ReturnedGoods
      // The line may belong to an application for delivered goods, which has limits of its own.
      bounds={line ? claimBounds(line) : quantityBounds('claim', setting)}
      goods={goods}
      line={line}
      facts={facts}
      onChange={change}
      onPress={() => openClaimGoods(claim, goods)}
    />
  );
});
