import { ScrollView } from 'react-native';
import { NoData } from '#/components/page/NoData';
import { Page } from '#/components/page/Page';
import { InfoCard } from '#/documents/InfoCard';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { useMay } from '#/services/rights/may';
import { $t } from '#/services/text/intl';
import { inWords } from '#/services/text/storedWords';
import { yesOrNo } from '#/services/text/yesOrNo';
import { BOOKING_PRICE } from '#/trade/wholesale/booking/booking';
import type { WholesaleGoods } from '#/trade/wholesale/wholesaleLines';

export interface Params {
  goods?: WholesaleGoods;
}

/** Shows the promotion of a product. */
function PolicyDetails({ route }: ScreenProps<Params>) {
  const mayPrice = useMay(BOOKING_PRICE);
  const promotion = route.params.goods?.itemPolicyPromotionPriceDTO;
  return (
    <Page>
      {promotion ? (
        <ScrollView>
          <InfoCard
            title={$t({ defaultMessage: '促销信息' })}
            facts={[
              [$t({ defaultMessage: '活动类型' }), inWords(promotion.policyPromotionType)],
              [$t({ defaultMessage: '活动日期' }), promotion.policyPromotionTime],
              [$t({ defaultMessage: '星期' }), promotion.policyPromotionWeek],
              [$t({ defaultMessage: '备注' }), promotion.policyPromotionMemo],
              [$t({ defaultMessage: '仅参与一次' }), yesOrNo(promotion.policyPromotionCardOnce)],
            ]}
          />
          <InfoCard
            title={$t({ defaultMessage: '商品信息' })}
            facts={[
              [$t({ defaultMessage: '起始数量' }), promotion.itemPolicyPromotionBillLimit],
              [$t({ defaultMessage: '特价价格' }), mayPrice ? promotion.itemPolicyPromotionSpecialPrice : '***'],
              [$t({ defaultMessage: '限购数量' }), promotion.itemPolicyPromotionPolicyLimit],
              [$t({ defaultMessage: '商品备注' }), promotion.policyPromotionMemo],
            ]}
          />
        </ScrollView>
      ) : (
        <NoData type="goods" />
      )}
    </Page>
  );
}

export const StackScreen = defineScreen<Params>({
  name: 'dealer/policy-details',
  component: PolicyDetails,
  options: { title: $t({ defaultMessage: '详情' }) },
});
