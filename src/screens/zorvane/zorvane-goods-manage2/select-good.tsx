import { useEffect, useRef, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { Button } from '#/components/button/Button';
import { GoodsList } from '#/components/goods/GoodsList';
import { useHeaderActions } from '#/components/header/useHeaderActions';
import { useLoad } from '#/components/hooks/useLoad';
import type { ListViewRef } from '#/components/list/ListView';
import { Modal } from '#/components/overlay/Modal';
import { Card } from '#/components/page/Card';
import { Footer } from '#/components/page/Footer';
import { Loaded } from '#/components/page/Loaded';
import { Page } from '#/components/page/Page';
import { whitespace } from '#/components/theme/themeTokens';
import { type Step, useSteps } from '#/documents/steps';
import { closeScreen } from '#/services/navigation/closeScreen';
import { navigate } from '#/services/navigation/rootNavigation';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { may } from '#/services/rights/may';
import { $t } from '#/services/text/intl';
import { addToLibrary } from '#/trade/mall/goods/addToLibrary';
import { GroupModal, type GroupSetting } from '#/trade/mall/goods/GroupModal';
import { changeToTreeData } from '#/trade/mall/goods/productGroups';
import { useCandidatePicks } from '#/trade/mall/goods/useCandidatePicks';
import type { MallProductRow } from '#/trade/mall/goods/zorvaneProduct';
import {
  ADD_GOODS,
  getProductCategory,
  getProductGroups,
  newProductSync,
  newProductsPage,
} from '#/trade/mall/goods/zorvaneProductService';
import { tellAboutDelay } from '#/trade/mall/notices';

export interface Params {
  /** The key of the group that was open in the library. */
  groupId?: string;
  newProduct1: boolean;
}

async function loadShelves(groupId: string | undefined) {
  const [categories, groups] = await Promise.all([getProductCategory(), getProductGroups()]);
  const setting: GroupSetting = {
    enable: true,
    groups: groups.filter(({ id }) => String(id) === groupId),
    sync_category_group: false,
  };
  return { categories: changeToTreeData(categories), setting };
}

const nothing: readonly MallProductRow[] = [];
const ignore = () => {};

/** Adds goods of the back office to the mall's library. */
function AddToLibrary({ navigation, route }: ScreenProps<Params>) {
  const { groupId, newProduct1 } = route.params;
  const shelves = useLoad(() => loadShelves(groupId), [groupId]);
  const { lines, setLines, list } = useCandidatePicks({ value: nothing, onChange: ignore });
  const [isFiling, setFiling] = useState(false);
  const view = useRef<ListViewRef<MallProductRow>>(null);
  useEffect(() => void tellAboutDelay(), []);

  const leave = () => closeScreen(navigation, route);
  const take = useSteps(() => void view.current?.renew());
  const mayAdd = may(ADD_GOODS);
  const isOffered = () => mayAdd;
  const add: Step<GroupSetting | undefined> = {
    text: $t({ defaultMessage: '确定' }),
    isOffered,
    act: (setting) => addToLibrary({ goods: lines, setting, newProduct1 }),
    after: leave,
  };
  const sync: Step<undefined> = {
    text: $t({ defaultMessage: '同步' }),
    isOffered,
    act: () => newProductSync(newProduct1),
  };
  useHeaderActions(navigation, [
    ...(mayAdd ? [{ title: sync.text, icon: 'refresh', onPress: () => void take(sync, undefined) }] : []),
    {
      title: $t({ defaultMessage: '搜索' }),
      icon: 'search',
      onPress: () => navigate('zorvane/zorvane-goods-manage2/search-select-good', { value: lines, onChange: setLines }),
    },
  ]);

  return (
    <Page>
      <Loaded from={shelves}>
        {({ categories, setting }) => (
          <>
            <GoodsList<MallProductRow>
              {...list}
              listRef={view}
              noItemWrapper
              categories={categories}
              fetch={({ activeCategory, page, limit }) =>
                newProductsPage({
                  category_id: activeCategory,
                  page_number: page,
                  page_size: limit,
                  enable: true,
                  delete_flag: true,
                  query_sold_amount: false,
                })
              }
            />
            {isFiling && (
              <GroupModal value={setting} onClose={() => setFiling(false)} onConfirm={(held) => void take(add, held)} />
            )}
          </>
        )}
      </Loaded>
      {mayAdd && (
        <Footer>
          <Card styles={{ body: styles.buttons }}>
            <View style={styles.button}>
              <Button type="ghost" onPress={() => (lines.length ? void take(add, undefined) : leave())}>
                {add.text}
              </Button>
            </View>
            <View style={styles.button}>
              <Button
                type="primary"
                disabled={!shelves.data}
                onPress={() => (lines.length ? setFiling(true) : Modal.error($t({ defaultMessage: '请选择商品' })))}
              >
                {$t({ defaultMessage: '确定并设置分组' })}
              </Button>
            </View>
          </Card>
        </Footer>
      )}
    </Page>
  );
}

const styles = StyleSheet.create({
  buttons: { flexDirection: 'row', gap: whitespace },
  button: { flex: 1 },
});

export const StackScreen = defineScreen<Params>({
  name: 'zorvane/zorvane-goods-manage2/select-good',
  component: AddToLibrary,
  options: { title: $t({ defaultMessage: '添加商品' }) },
});
