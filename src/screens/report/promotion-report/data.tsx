import { ScrollView } from 'react-native';
import { useLoad } from '#/components/hooks/useLoad';
import { Loaded } from '#/components/page/Loaded';
import { Page } from '#/components/page/Page';
import { InfoCard } from '#/documents/InfoCard';
import { EffectCard } from '#/screens/report/promotion-report/EffectCard';
import { effectPeriods } from '#/screens/report/promotion-report/effect';
import { GoodsEffect } from '#/screens/report/promotion-report/GoodsEffect';
import { loadEffect } from '#/screens/report/promotion-report/loadEffect';
import { maySeePromotionProfit, type PromotionActivity } from '#/screens/report/promotion-report/promotions';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';
import { inWords } from '#/services/text/storedWords';
import { monthAndDay } from '#/trade/report/timeRows';

export interface Params {
  item: PromotionActivity;
}

const span = (start: string, end: string): string => `${monthAndDay(start)}~${monthAndDay(end)}`;

/** Compares the days of a promotion with as many days before and after it. */
function PromotionEffect({ route }: ScreenProps<Params>) {
  const { item: activity } = route.params;
  const { periods } = effectPeriods(activity);
  const effect = useLoad(() => loadEffect(activity), [activity]);
  return (
    <Page>
      <Loaded from={effect}>
        {({ money, orderCount, profit, card, appliedOrderCount }) => (
          <ScrollView>
            <InfoCard
              title={activity.policyNo}
              facts={[
                [$t({ defaultMessage: '促销类型' }), inWords(activity.policyPromotionType)],
                [$t({ defaultMessage: '促销期' }), span(periods.start, periods.end)],
                [$t({ defaultMessage: '促销前' }), span(periods['*start'], periods['*end'])],
                !!periods._end && [$t({ defaultMessage: '促销后' }), span(periods._start!, periods._end)],
                [$t({ defaultMessage: '促销单数' }), String(appliedOrderCount)],
              ]}
            />
            <EffectCard title={$t({ defaultMessage: '销售金额' })} metric={money} precision={2} />
            <EffectCard title={$t({ defaultMessage: '客单数' })} metric={orderCount} />
            {maySeePromotionProfit() && (
              <EffectCard title={$t({ defaultMessage: '毛利' })} metric={profit} precision={2} hasChart={false} />
            )}
            <EffectCard title={$t({ defaultMessage: '会员卡数' })} metric={card} />
            <GoodsEffect activity={activity} />
          </ScrollView>
        )}
      </Loaded>
    </Page>
  );
}

export const StackScreen = defineScreen<Params>({
  name: 'report/promotion-report/data',
  component: PromotionEffect,
  options: { title: $t({ defaultMessage: '促销分析' }) },
});
