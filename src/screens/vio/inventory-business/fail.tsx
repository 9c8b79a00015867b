import { ScrollView } from 'react-native';
import { ConfirmFooter } from '#/components/button/ConfirmFooter';
import { Card } from '#/components/page/Card';
import { Page } from '#/components/page/Page';
import { Text } from '#/components/text/Text';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';
import type { StockCarryOrder } from '#/trade/stock/carry/stockCarryService';

export interface Params {
  order: StockCarryOrder;
}

/** Shows why a carry-forward has failed. */
const FailedCarry = ({ navigation, route }: ScreenProps<Params>) => (
  <Page>
    <ScrollView>
      <Card>
        <Text size="h3" color="grey">
          {route.params.order.stockCarryErrorLog ?? ''}
        </Text>
      </Card>
    </ScrollView>
    <ConfirmFooter onPress={() => navigation.goBack()} />
  </Page>
);

export const StackScreen = defineScreen<Params>({
  name: 'vio/inventory-business/fail',
  component: FailedCarry,
  options: { title: $t({ defaultMessage: '失败原因' }) },
});
