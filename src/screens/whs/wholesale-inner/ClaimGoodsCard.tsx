import { memo } from 'react';
import { useDocumentState } from '#/documents/documentStore';
import { isWholesaleClient } from '#/services/commonService/byUser';
import { getWholeSaleUseUnit } from '#/services/goods/wholesale';
import { useSession } from '#/services/session/session';
import { goodsFacts } from '#/trade/wholesale/goodsFacts';
import type { WholesaleGoods } from '#/trade/wholesale/wholesaleLines';
import { ReturnedGoods } from '#/trade/wholesaleBack/ReturnedGoods';
import { type Claim, saveClaimLine } from '#/trade/wholesaleInner/claim';
import { lineOfGoods, newClaimLine, openClaimGoods } from '#/trade/wholesaleInner/claimGoods';
import { withClaimedQty } from '#/trade/wholesaleInner/claimRules';

interface Props {
  claim: Claim;
  goods: WholesaleGoods;
}

/** A goods that a client may send back, with the quantity that is applied for already. */
export const ClaimGoodsCard = memo(function ClaimGoodsCard({ claim, goods }: Props) {
  const setting = useSession((state) => state.setting);
  const user = useSession((state) => state.user);
  const preferences = useSession((state) => state.preferences);
  const line = useDocumentState(claim, ({ order }) => lineOfGoods(order.whsInnerOrderDetails, goods));
  const unit = line ?? getWholeSaleUseUnit(goods, setting, user);
  const facts = isWholesaleClient()
    ? goodsFacts({ goods, line: unit, setting, user }, preferences.goodsLayout.wholesale)
    : undefined;
  const change = (quantity: number) => {
    if (line || quantity > 0) saveClaimLine(claim, withClaimedQty(line ?? newClaimLine(goods), quantity));
  };
  return (
    <ReturnedGoods
      goods={goods}
      line={line}
      facts={facts}
      onChange={change}
      onPress={() => openClaimGoods(claim, goods)}
    />
  );
});
