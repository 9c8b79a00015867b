import type { Fact } from '#/documents/DocumentRow';
import { namesFact } from '#/documents/namesFact';
import { isGiven } from '#/screens/vio/goods-search/stockFacts';
import { product } from '#/services/numbers/round';
import { $t } from '#/services/text/intl';
import { inWords } from '#/services/text/storedWords';
import type { PromotionOfGoods } from '#/trade/goods/search/goodsQueryService';

/** Returns the label of a promotion's quantity, which has a different meaning for each type. */
function limitLabel(type: string): string {
  if (type.includes('赠品促销')) return $t({ defaultMessage: '购买数量' });
  if (type.includes('超额奖励')) return $t({ defaultMessage: '可购数量' });
  if (type.includes('超量特价')) return $t({ defaultMessage: '起始数量' });
  return $t({ defaultMessage: '每单限量' });
}

const COST_TYPES = ['促销特价', '超量特价'];

/** Returns the facts of a promotion. The cost of a grade is calculated with its rate. */
export function promotionFacts(promotion: PromotionOfGoods, showsCost: boolean, gradeRate = 1): Fact[] {
  const { policyType, exceptBranch, branchs = [], billMoney, itemPolicyPrice, itemPolicyDiscount } = promotion;
  const { itemPolicyCost: cost } = promotion;
  const facts: (Fact | false)[] = [
    [$t({ defaultMessage: '促销类型' }), inWords(policyType)],
    namesFact(
      exceptBranch ? $t({ defaultMessage: '例外门店' }) : $t({ defaultMessage: '应用门店' }),
      branchs.map(({ branchName }) => branchName).join(',') || $t({ defaultMessage: '所有门店' }),
    ),
    [$t({ defaultMessage: '开始时间' }), promotion.dateFrom.slice(0, 10)],
    [$t({ defaultMessage: '结束时间' }), promotion.dateTo.slice(0, 10)],
    [limitLabel(policyType), promotion.billLimmit || $t({ defaultMessage: '不限量' })],
    isGiven(itemPolicyPrice) && [$t({ defaultMessage: '促销价' }), itemPolicyPrice],
    isGiven(itemPolicyDiscount) && [$t({ defaultMessage: '促销折扣' }), itemPolicyDiscount],
    isGiven(billMoney) && policyType.includes('超额折扣') && [$t({ defaultMessage: '消费金额' }), billMoney],
    showsCost &&
      COST_TYPES.includes(policyType) &&
      isGiven(cost) && [$t({ defaultMessage: '促销进价' }), product(cost, gradeRate || 1)],
  ];
  return facts.filter((fact) => !!fact);
}
