import { type ComponentProps, useState } from 'react';
import { ScrollView } from 'react-native';
import { ActionFooter } from '#/components/button/ActionFooter';
import { useHeaderActions } from '#/components/header/useHeaderActions';
import { PreferenceSwitch } from '#/components/input/PreferenceSwitch';
import { List } from '#/components/list/List';
import { ModalView } from '#/components/overlay/ModalView';
import { NoData } from '#/components/page/NoData';
import { Page } from '#/components/page/Page';
import { GoodsEntry } from '#/documents/GoodsEntry';
import { LineCount } from '#/documents/LineCount';
import type { ScreenNavigation } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';
import type { GoodsSwitches } from '#/trade/till/goodsSwitches';
import type { TakeGoods } from '#/trade/till/TillGoodsRow';

type Entry = ComponentProps<typeof GoodsEntry>;

interface Props extends Pick<Entry, 'getItems' | 'getItemByScan' | 'query' | 'renderItem' | 'hearsFor'> {
  navigation: ScreenNavigation;
  /** Default: the categories of the back office. */
  categories?: Entry['categories'];
  /** The user's switches for leaving out goods. `query` contains their values. */
  switches: GoodsSwitches;
  /** Called with a scanned product. */
  take: TakeGoods;
  /** Takes the first product when a code fits several, without a question. */
  takesFirst?: boolean;
  /** The number of lines in the document. */
  count: number;
  /** Open the search and the document. */
  openSearch: () => void;
  openList: () => void;
}

/** The choice of goods by category or by scan, for new prices and price tags. */
export function TillGoodsEntry({ navigation, switches, take, count, openSearch, openList, ...entry }: Props) {
  const [isChoosing, setChoosing] = useState(false);
  useHeaderActions(
    navigation,
    [
      { title: $t({ defaultMessage: '搜索' }), icon: 'search', onPress: openSearch },
      { title: $t({ defaultMessage: '筛选' }), icon: 'filter', onPress: () => setChoosing((isOpen) => !isOpen) },
    ],
    { collapsed: false },
  );
  const footer = (
    <ActionFooter
      left={<LineCount count={count} />}
      actions={[{ text: $t({ defaultMessage: '清单' }), type: 'primary', onPress: openList }]}
    />
  );
  return (
    <>
      {entry.categories?.length === 0 ? (
        <Page>
          <ScrollView>
            <NoData text={$t({ defaultMessage: '暂无数据' })} />
          </ScrollView>
          {footer}
        </Page>
      ) : (
        <GoodsEntry {...entry} lines={[]} onScan={take} footer={footer} />
      )}
      <ModalView mountContainer="parent" visible={isChoosing} onClose={() => setChoosing(false)}>
        <List>
          <PreferenceSwitch name={switches.ingredients} title={$t({ defaultMessage: '过滤成分商品' })} />
          <PreferenceSwitch name={switches.ceased} title={$t({ defaultMessage: '过滤停售商品' })} />
        </List>
      </ModalView>
    </>
  );
}
