import dayjs from 'dayjs';
import { HeaderButton } from '#/components/header/HeaderButton';
import { Page } from '#/components/page/Page';
import { PromotionTerms } from '#/screens/report/promotion-report/PromotionTerms';
import type { PromotionActivity } from '#/screens/report/promotion-report/promotions';
import { navigate } from '#/services/navigation/rootNavigation';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';

export interface Params {
  activity?: PromotionActivity;
}

const Promotion = ({ route: { params } }: ScreenProps<Params>) => (
  <Page>{params.activity && <PromotionTerms activity={params.activity} />}</Page>
);

/** Opens the effect of a promotion that has begun. */
const EffectButton = ({ activity }: { activity: PromotionActivity }) =>
  dayjs(activity.policyDateFrom).isBefore(dayjs()) ? (
    <HeaderButton onPress={() => navigate('report/promotion-report/data', { item: activity })}>
      {$t({ defaultMessage: '促销分析' })}
    </HeaderButton>
  ) : null;

export const StackScreen = defineScreen<Params>({
  name: 'report/promotion-report/order',
  component: Promotion,
  options: ({ route: { params } }) => ({
    title: params?.activity?.policyNo ?? '',
    headerRight: () => params?.activity && <EffectButton activity={params.activity} />,
  }),
});
