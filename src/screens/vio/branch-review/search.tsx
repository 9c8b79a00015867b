import { useState } from 'react';
import { StyleSheet } from 'react-native';
import { LotNumber } from '#/components/goods/LotNumber';
import { VirtualList } from '#/components/list/VirtualList';
import { Card } from '#/components/page/Card';
import { NoData } from '#/components/page/NoData';
import { Page } from '#/components/page/Page';
import { Text } from '#/components/text/Text';
import { whitespace } from '#/components/theme/themeTokens';
import { DocumentSearchBar } from '#/documents/list/DocumentSearchBar';
import { searchedLines } from '#/screens/vio/branch-review/findReviewed';
import { keyWithUnit } from '#/services/documents/lineKey';
import { closeScreen } from '#/services/navigation/closeScreen';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';
import type { ReceivedLine } from '#/trade/transfer/in/receivedLine';

export interface Params {
  items: ReceivedLine[];
  onChange: (line: ReceivedLine) => void;
}

/** Finds a line of a review whose goods can't be scanned. */
function ReviewSearch({ navigation, route }: ScreenProps<Params>) {
  const { items, onChange } = route.params;
  const [keywords, setKeywords] = useState('');
  const pick = (line: ReceivedLine) => {
    closeScreen(navigation, route);
    onChange(line);
  };
  return (
    <Page>
      <DocumentSearchBar
        placeholder={$t({ defaultMessage: '点击输入名称、代码、条码、速记码' })}
        delay={800}
        onSearch={setKeywords}
      />
      <VirtualList
        data={searchedLines(items, keywords)}
        keyExtractor={keyWithUnit}
        initialNumToRender={15}
        ListEmptyComponent={<NoData type="goods" text={$t({ defaultMessage: '暂无数据~' })} />}
        renderItem={({ item }) => (
          <Card onPress={() => pick(item)} style={styles.card}>
            <Text size="h1" color="dark">
              {$t({ defaultMessage: '商品名称：{itemName}' }, { itemName: item.itemName })}
            </Text>
            <Text size="sm" color="light">
              {$t({ defaultMessage: '规格：{itemSpec}' }, { itemSpec: item.itemSpec ?? '' })}
            </Text>
            <Text size="sm" color="light">
              {$t({ defaultMessage: '条码：{barcode}' }, { barcode: item.itemBarcode ?? '' })}
            </Text>
            {!!item.itemLotNumber && <LotNumber number={item.itemLotNumber} style={styles.lot} />}
          </Card>
        )}
      />
    </Page>
  );
}

const styles = StyleSheet.create({
  card: { marginBottom: whitespace },
  lot: { alignSelf: 'flex-start' },
});

export const StackScreen = defineScreen<Params>({
  name: 'vio/branch-review/search',
  component: ReviewSearch,
  options: { title: $t({ defaultMessage: '搜索' }) },
});
