import { StyleSheet, View } from 'react-native';
import { useLoad } from '#/components/hooks/useLoad';
import { VirtualList } from '#/components/list/VirtualList';
import { Card } from '#/components/page/Card';
import { Loaded } from '#/components/page/Loaded';
import { NoData } from '#/components/page/NoData';
import { Page } from '#/components/page/Page';
import { Text } from '#/components/text/Text';
import { whitespace } from '#/components/theme/themeTokens';
import { branchNumbers } from '#/services/branch/branchRange';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { perUnit, unitPriceText } from '#/services/numbers/unitPriceText';
import { $t } from '#/services/text/intl';
import { Figures } from '#/trade/till/Figures';
import type { AppliedBranch, PriceAdjustmentLine } from '#/trade/till/priceAdjustment/priceAdjustment';
import { getBranchPrices } from '#/trade/till/priceAdjustment/priceAdjustmentService';

export interface Params {
  item: PriceAdjustmentLine;
  branches: readonly AppliedBranch[];
}

const price = (value: number | undefined): string => `¥${unitPriceText(value)}`;

/** Shows the current prices of a product at each branch of an adjustment. */
function PricesOfBranches({ route }: ScreenProps<Params>) {
  const { item, branches } = route.params;
  const found = useLoad(() =>
    getBranchPrices({
      itemNum: item.itemNum,
      itemGradeNum: item.itemGradeNum,
      branchNums: branchNumbers(branches).join(','),
    }),
  );
  return (
    <Page>
      <Loaded from={found} empty={<NoData />}>
        {(rows) => (
          <VirtualList
            data={rows}
            keyExtractor={({ branchNum }) => String(branchNum)}
            renderItem={({ item: branch }) => (
              <Card>
                <View style={styles.head}>
                  <Text size="h3" color="dark" fontWeight="bold" numberOfLines={1} style={styles.name}>
                    {branch.branchName}
                  </Text>
                  <Text size="h3" color="primary">
                    {perUnit(price(branch.storeMatrixRegularPrice), item.itemUnit)}
                  </Text>
                </View>
                <Figures
                  of={[
                    [$t({ defaultMessage: '售价2' }), price(branch.storeMatrixLevel2Price)],
                    [$t({ defaultMessage: '售价3' }), price(branch.storeMatrixLevel3Price)],
                    [$t({ defaultMessage: '售价4' }), price(branch.storeMatrixLevel4Price)],
                  ]}
                />
              </Card>
            )}
          />
        )}
      </Loaded>
    </Page>
  );
}

const styles = StyleSheet.create({
  head: { flexDirection: 'row', justifyContent: 'space-between', gap: whitespace },
  name: { flex: 1 },
});

export const StackScreen = defineScreen<Params>({
  name: 'retail/pos-price-adjustment/branch-prices',
  component: PricesOfBranches,
  options: { title: $t({ defaultMessage: '门店售价' }) },
});
