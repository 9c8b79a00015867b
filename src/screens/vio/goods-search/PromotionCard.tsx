import { InfoCard } from '#/documents/InfoCard';
import { promotionFacts } from '#/screens/vio/goods-search/promotionFacts';
import type { GoodsGrade } from '#/services/goods/records';
import { APP_TYPE_BASE } from '#/services/platform/appConstants';
import { authDisabled } from '#/services/rights/rights';
import { $t } from '#/services/text/intl';
import type { PromotionOfGoods } from '#/trade/goods/search/goodsQueryService';

interface Props {
  promotion: PromotionOfGoods;
  /** The grade that the detail is about. */
  grade?: GoodsGrade;
}

/** A promotion that the product takes part in. */
export function PromotionCard({ promotion, grade }: Props) {
  const hidesCost = authDisabled(
    '档案设置-商品档案-基础商品档案-最近进价-查询',
    { appType: APP_TYPE_BASE },
    '最近进价查询',
  );
  return (
    <InfoCard
      title={$t({ defaultMessage: '促销 {number}' }, { number: promotion.policyFid })}
      facts={promotionFacts(promotion, !hidesCost, grade?.itemGradeRate)}
    />
  );
}
