import { InfoCard } from '#/documents/InfoCard';
import { promotionFacts } from '#/screens/vio/goods-search/promotionFacts';
import type { GoodsGrade } from '#/services/goods/records';
import { eitherRight, may } from '#/services/rights/may';
import type { PromotionOfGoods } from '#/trade/goods/search/goodsQueryService';

interface Props {
  promotion: PromotionOfGoods;
  /** The grade that the detail shows. */
  grade?: GoodsGrade;
}

/** Shows a promotion of the product. */
export function PromotionCard({ promotion, grade }: Props) {
  const hidesCost = !may(eitherRight('最近进价查询', '档案设置-商品档案-基础商品档案-最近进价-查询', 'BASE_MIX'));
  return <InfoCard title={promotion.policyFid} facts={promotionFacts(promotion, !hidesCost, grade?.itemGradeRate)} />;
}
