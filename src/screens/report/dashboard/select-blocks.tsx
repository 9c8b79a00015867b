import { useState } from 'react';
import { View } from 'react-native';
import { SubmitFooter } from '#/components/button/SubmitFooter';
import { Search } from '#/components/list/Search';
import { ChoiceRow } from '#/components/picker/ChoiceRow';
import { Text } from '#/components/text/Text';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';
import { getBlockName, keyExtractor } from '#/trade/report/dashboard/cards';
import type { DashboardDetail } from '#/trade/report/dashboard/dashboardService';
import { type BlockSearchResult, searchBlocks } from '#/trade/report/dashboard/dataBlocks';
import { foundName, withCard } from '#/trade/report/dashboard/foundBlocks';

export interface Params {
  value: readonly DashboardDetail[];
  onChange: (cards: DashboardDetail[]) => void;
}

/** Chooses the figures of a dashboard. */
function SelectBlocks({ navigation, route }: ScreenProps<Params>) {
  const [cards, setCards] = useState([...route.params.value]);
  const chosen = new Set(cards.map(keyExtractor));
  const save = () => {
    route.params.onChange(cards);
    navigation.goBack();
  };
  return (
    <Search<BlockSearchResult>
      placeholder={$t({ defaultMessage: '输入商品名称或者指标查询' })}
      delay={500}
      preSearch
      // The answer holds all results.
      limit={100_000_000}
      fetch={({ keywords }) => searchBlocks(keywords)}
      keyExtractor={keyExtractor}
      extraData={cards}
      renderItem={({ item }) => (
        <ChoiceRow multiple chosen={chosen.has(keyExtractor(item))} onPress={() => setCards(withCard(cards, item))}>
          {foundName(item)}
        </ChoiceRow>
      )}
      footer={
        <SubmitFooter
          left={
            <Text size="h3" color="dark">
              {$t({ defaultMessage: '已选择：{count}' }, { count: cards.filter(getBlockName).length })}
            </Text>
          }
          center={<View />}
          right={$t({ defaultMessage: '保存' })}
          onSubmit={save}
        />
      }
    />
  );
}

export const StackScreen = defineScreen<Params>({
  name: 'report/dashboard/select-blocks',
  component: SelectBlocks,
  options: { title: $t({ defaultMessage: '搜索数据卡片' }) },
});
