import { useEffect, useRef, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { ActionFooter } from '#/components/button/ActionFooter';
import { GoodsItem } from '#/components/goods/GoodsItem';
import { type Selection, useSelection } from '#/components/hooks/useSelection';
import { ListView, type ListViewRef } from '#/components/list/ListView';
import { SwipeRow } from '#/components/list/SwipeRow';
import { VirtualList } from '#/components/list/VirtualList';
import { Modal } from '#/components/overlay/Modal';
import { Card } from '#/components/page/Card';
import { NoData } from '#/components/page/NoData';
import { Page } from '#/components/page/Page';
import { Tabs } from '#/components/page/Tabs';
import { ChoiceRow } from '#/components/picker/ChoiceRow';
import { ChosenCount } from '#/components/text/ChosenCount';
import { Text } from '#/components/text/Text';
import { DocumentSearchBar } from '#/documents/list/DocumentSearchBar';
import { getGoods } from '#/services/goods/goodsService';
import type { GoodsRecord } from '#/services/goods/records';
import { paging } from '#/services/http/paging';
import { closeScreen } from '#/services/navigation/closeScreen';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { HEAD_OFFICE } from '#/services/platform/appConstants';
import { $t } from '#/services/text/intl';

/** Openers may only know the number and the name. */
type Goods = Pick<GoodsRecord, 'itemNum' | 'itemName'> & Partial<GoodsRecord>;

export interface Params {
  value?: Goods[];
  multiple?: boolean;
  required?: boolean;
  onChange?: (goods: Goods[]) => void;
}

function SelectGoods({ navigation, route }: ScreenProps<Params>) {
  const { value = [], multiple = true, required = false, onChange } = route.params ?? {};
  const chosen = useSelection(value, ({ itemNum }) => itemNum, multiple);
  const count = chosen.items.length;

  const confirm = () => {
    if (required && !count) return Modal.error($t({ defaultMessage: '请选择商品' }));
    onChange?.(chosen.items);
    closeScreen(navigation, route);
  };

  return (
    <Page>
      <Tabs
        swipeable={false}
        animated={false}
        tabs={[
          { key: 'all', title: $t({ defaultMessage: '选择' }) },
          { key: 'chosen', title: $t({ defaultMessage: '已选择({count})' }, { count }) },
        ]}
      >
        <FoundGoods chosen={chosen} />
        <ChosenGoods chosen={chosen} />
      </Tabs>
      <ActionFooter
        left={<ChosenCount count={count} />}
        actions={[
          { text: $t({ defaultMessage: '清空' }), type: 'warning', onPress: () => chosen.choose([]) },
          { text: $t({ defaultMessage: '确定' }), type: 'primary', onPress: confirm },
        ]}
      />
    </Page>
  );
}

/** Shows the goods of the head office, found by words or by a scanned code. */
function FoundGoods({ chosen }: { chosen: Selection<Goods> }) {
  const [keywords, setKeywords] = useState('');
  const list = useRef<ListViewRef<Goods>>(null);
  useEffect(() => void list.current?.fetch(), [keywords]);

  return (
    <View style={styles.page}>
      <DocumentSearchBar
        placeholder={$t({ defaultMessage: '输入商品名称、代码、条码、助记码查询' })}
        onSearch={setKeywords}
        onScan={(code, search) => search(code)}
      />
      <ListView<Goods>
        ref={list}
        extraData={chosen.items}
        fetch={({ page, limit }) => getGoods({ branchNum: HEAD_OFFICE, keywords, ...paging(page, limit) })}
        keyExtractor={({ itemNum }) => String(itemNum)}
        renderItem={({ item }) => (
          <ChoiceRow multiple chosen={chosen.has(item)} onPress={() => chosen.press(item)}>
            <GoodsItem size="md" {...item} />
          </ChoiceRow>
        )}
      />
    </View>
  );
}

function ChosenGoods({ chosen }: { chosen: Selection<Goods> }) {
  const remove = (goods: Goods) => chosen.choose(chosen.items.filter(({ itemNum }) => itemNum !== goods.itemNum));
  return (
    <VirtualList
      data={chosen.items}
      keyExtractor={({ itemNum }) => String(itemNum)}
      ListEmptyComponent={<NoData />}
      renderItem={({ item }) => (
        <SwipeRow onRemove={() => remove(item)}>
          <Card header={item.itemName}>
            <Text size="h3" color="grey">
              {$t({ defaultMessage: '规格：{itemSpec}' }, { itemSpec: item.itemSpec ?? '' })}
            </Text>
          </Card>
        </SwipeRow>
      )}
    />
  );
}

const styles = StyleSheet.create({ page: { flex: 1 } });

export const StackScreen = defineScreen({
  name: 'common/select-goods',
  component: SelectGoods,
  options: { title: $t({ defaultMessage: '选择商品' }) },
});
