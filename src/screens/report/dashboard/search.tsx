import { useState } from 'react';
import { ScrollView, StyleSheet, View } from 'react-native';
import { PressArea } from '#/components/button/PressArea';
import { useDebounce } from '#/components/hooks/useDebounce';
import { useLoad } from '#/components/hooks/useLoad';
import { Chip } from '#/components/input/Chip';
import { ListItem } from '#/components/list/ListItem';
import { SearchBar } from '#/components/list/SearchBar';
import { VirtualList } from '#/components/list/VirtualList';
import { confirm } from '#/components/overlay/ask';
import { Loaded } from '#/components/page/Loaded';
import { NoData } from '#/components/page/NoData';
import { Page } from '#/components/page/Page';
import { Icon } from '#/components/text/Icon';
import { Text, type TextColor } from '#/components/text/Text';
import { font_size_h1, grey_color, whitespace, whitespace_lg } from '#/components/theme/themeTokens';
import { getItemsByField } from '#/services/goods/goodsService';
import { scopeWithCentre } from '#/services/goods/ownScope';
import type { GoodsRecord } from '#/services/goods/records';
import { closeScreen } from '#/services/navigation/closeScreen';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { may, reportRights } from '#/services/rights/may';
import { $t } from '#/services/text/intl';
import { keyExtractor } from '#/trade/report/dashboard/cards';
import { type BlockSearchResult, searchBlocks } from '#/trade/report/dashboard/dataBlocks';
import { forgetHistory, foundName, keepFound, readHistory } from '#/trade/report/dashboard/foundBlocks';
import { dataBlockMap } from '#/trade/report/dashboard/grantedBlocks';

export interface Params {
  onChange: (found: BlockSearchResult) => void;
}

const SOME = 5;

/** Returns five random goods. */
const someGoods = () =>
  getItemsByField('', {
    ...scopeWithCentre(),
    filterItemTypeQuery: '4,5,11',
    filterType: '连锁',
    orderType: '要货单',
    offset: SOME * Math.floor(Math.random() * 21),
    limit: SOME,
  });

/** Returns the suggestions for an empty search. */
async function loadOffer() {
  const mayAnalyse = may(reportRights(['商品分析']));
  // Without recommended goods the history and the figures are still shown.
  const recommended = mayAnalyse ? someGoods().catch((): GoodsRecord[] => []) : [];
  const [history, goods] = await Promise.all([readHistory(), recommended]);
  const blocks = [...dataBlockMap.values()].filter(({ supportItems }) => !supportItems).slice(0, SOME);
  return { history, goods, blocks: blocks.map(({ id, name }) => ({ dataBlockKey: id, dataBlockName: name })) };
}

/** Finds one business figure, also for a single product. */
function SearchBlock({ navigation, route }: ScreenProps<Params>) {
  const [words, setWords] = useState('');
  const search = useDebounce(setWords, 800);
  const offer = useLoad(loadOffer);
  const found = useLoad(async () => (words ? searchBlocks(words) : []), [words]);

  const choose = (block: BlockSearchResult) => {
    void keepFound(block);
    closeScreen(navigation, route);
    route.params.onChange(block);
  };
  const clear = async () => {
    if (!(await confirm($t({ defaultMessage: '确认删除全部历史记录？' })))) return;
    await forgetHistory();
    void offer.reload();
  };
  const blockChips = (blocks: readonly BlockSearchResult[]) =>
    blocks.map((block) => (
      <Chip key={`${keyExtractor(block)}${block.name ?? ''}`} role="button" onPress={() => choose(block)}>
        {foundName(block)}
      </Chip>
    ));

  return (
    <Page>
      <SearchBar placeholder={$t({ defaultMessage: '输入商品名称或者指标查询' })} autoFocus onChange={search} />
      {words ? (
        <Loaded from={found}>
          {(blocks) => (
            <VirtualList
              data={blocks}
              keyExtractor={keyExtractor}
              ListEmptyComponent={<NoData />}
              renderItem={({ item }) => <ListItem title={foundName(item)} onPress={() => choose(item)} />}
            />
          )}
        </Loaded>
      ) : (
        <Loaded from={offer}>
          {({ history, blocks, goods }) => (
            <ScrollView keyboardShouldPersistTaps="handled" contentContainerStyle={styles.offer}>
              <Section title={$t({ defaultMessage: '搜索历史' })} color="primary" onClear={() => void clear()}>
                {blockChips(history)}
              </Section>
              <Section title={$t({ defaultMessage: '推荐指标搜索' })}>{blockChips(blocks)}</Section>
              <Section title={$t({ defaultMessage: '推荐商品搜索' })}>
                {goods.map(({ itemNum, itemName }) => (
                  <Chip key={itemNum} role="button" onPress={() => search(itemName)}>
                    {itemName}
                  </Chip>
                ))}
              </Section>
            </ScrollView>
          )}
        </Loaded>
      )}
    </Page>
  );
}

interface SectionProps {
  title: string;
  color?: TextColor;
  onClear?: () => void;
  children: React.ReactNode[];
}

const Section = ({ title, color = 'dark', onClear, children }: SectionProps) =>
  children.length > 0 && (
    <View style={styles.section}>
      <View style={styles.head}>
        <Text size="h3" color={color}>
          {title}
        </Text>
        {onClear && (
          <PressArea aria-label={$t({ defaultMessage: '删除全部历史记录' })} onPress={onClear}>
            <Icon name="trash" size={font_size_h1} color={grey_color} />
          </PressArea>
        )}
      </View>
      <View style={styles.chips}>{children}</View>
    </View>
  );

const styles = StyleSheet.create({
  offer: { padding: whitespace_lg, gap: whitespace_lg, backgroundColor: '#fff', flexGrow: 1 },
  section: { gap: whitespace },
  head: { flexDirection: 'row', justifyContent: 'space-between', alignItems: 'center' },
  chips: { flexDirection: 'row', flexWrap: 'wrap' },
});

export const StackScreen = defineScreen<Params>({
  name: 'report/dashboard/search',
  component: SearchBlock,
  options: { title: $t({ defaultMessage: '搜索数据卡片' }) },
});
