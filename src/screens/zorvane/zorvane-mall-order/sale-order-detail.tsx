import { useState } from 'react';
import { ScrollView, StyleSheet, View } from 'react-native';
import { Button } from '#/components/button/Button';
import { useHeaderActions } from '#/components/header/useHeaderActions';
import { useLoad } from '#/components/hooks/useLoad';
import { useReturn } from '#/components/hooks/useReturn';
import { Card } from '#/components/page/Card';
import { Footer } from '#/components/page/Footer';
import { Loaded } from '#/components/page/Loaded';
import { Page } from '#/components/page/Page';
import { whitespace, whitespace_lg } from '#/components/theme/themeTokens';
import { useSteps } from '#/documents/steps';
import { useUnsureSaves } from '#/documents/unsureSaves';
import { MallOrderFacts, MallOrderHead } from '#/screens/zorvane/zorvane-mall-order/MallOrderHead';
import { MallOrderLine } from '#/screens/zorvane/zorvane-mall-order/MallOrderLine';
import { OrderTracks } from '#/screens/zorvane/zorvane-mall-order/OrderTracks';
import { systemSettingRead } from '#/services/mall/mallSettings';
import { zorvaneUserManagementRead } from '#/services/mall/zorvaneUserService';
import { defineScreen, type ScreenNavigation, type ScreenProps } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';
import { linesOf, type OrderAtHand } from '#/trade/mall/saleOrder/saleOrder';
import { orderSteps, printStep } from '#/trade/mall/saleOrder/saleOrderSteps';
import { readSaleOrderDetail } from '#/trade/mall/saleOrder/zorvaneOrderService';

export interface Params {
  id: string;
  /** The store of the user, as far as the previous screen knows. The screen reads it again. */
  branch_id?: number;
}

async function readOrder(id: string): Promise<Omit<OrderAtHand, 'weights'>> {
  const [order, settings, own] = await Promise.all([
    readSaleOrderDetail(id),
    systemSettingRead(),
    zorvaneUserManagementRead(),
  ]);
  return { order, settings, own };
}

function SaleOrder({ navigation, route }: ScreenProps<Params>) {
  const { id } = route.params;
  const found = useLoad(() => readOrder(id), [id]);
  useReturn(navigation, found.reload);
  useUnsureSaves(() => void found.reload());
  const [weights, setWeights] = useState<OrderAtHand['weights']>({});
  return (
    <Loaded from={found}>
      {(known) => (
        <OrderView
          navigation={navigation}
          now={{ ...known, weights }}
          reload={() => void found.reload()}
          onWeigh={(line, weight) => setWeights((all) => ({ ...all, [line]: weight }))}
        />
      )}
    </Loaded>
  );
}

interface Props {
  navigation: ScreenNavigation;
  now: OrderAtHand;
  reload: () => void;
  onWeigh: (line: number, weight: number) => void;
}

/** Shows the order with its current actions. */
function OrderView({ navigation, now, reload, onWeigh }: Props) {
  const { order } = now;
  const take = useSteps(reload);
  const print = printStep();
  useHeaderActions(navigation, [{ title: print.text, icon: 'printer', onPress: () => void take(print, now) }]);
  const steps = orderSteps().filter((step) => step.isOffered(now));
  return (
    <Page>
      <ScrollView contentContainerStyle={styles.cards}>
        <MallOrderHead order={order} />
        <Card header={$t({ defaultMessage: '商品信息' })}>
          {linesOf(order).map((line) => (
            <MallOrderLine
              key={line.detail_num}
              now={{ ...now, line: line.detail_num }}
              line={line}
              take={take}
              onWeigh={(weight) => onWeigh(line.detail_num, weight)}
            />
          ))}
        </Card>
        <View style={styles.gap} />
        <MallOrderFacts order={order} />
        <OrderTracks navigation={navigation} order={order} />
      </ScrollView>
      {steps.length > 0 && (
        <Footer>
          <View style={styles.steps}>
            {steps.map((step) => (
              <Button
                key={step.text}
                size="sm"
                type={step.undoes ? 'ghost' : 'primary'}
                onPress={() => void take(step, now)}
              >
                {step.text}
              </Button>
            ))}
          </View>
        </Footer>
      )}
    </Page>
  );
}

const styles = StyleSheet.create({
  gap: { height: whitespace },
  cards: { paddingBottom: whitespace },
  steps: {
    flexDirection: 'row',
    flexWrap: 'wrap',
    justifyContent: 'flex-end',
    gap: whitespace,
    paddingVertical: whitespace,
    paddingHorizontal: whitespace_lg,
  },
});

export const StackScreen = defineScreen<Params>({
  name: 'zorvane/zorvane-mall-order/sale-order-detail',
  component: SaleOrder,
  options: { title: $t({ defaultMessage: '订单详情' }) },
});
