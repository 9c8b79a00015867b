import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { Touchable } from '#/components/button/Touchable';
import { GoodsList } from '#/components/goods/GoodsList';
import { Header } from '#/components/header/Header';
import { HeaderButton } from '#/components/header/HeaderButton';
import { useFilter } from '#/components/hooks/useFilter';
import { useLoad } from '#/components/hooks/useLoad';
import { Loaded } from '#/components/page/Loaded';
import { Page } from '#/components/page/Page';
import { Icon } from '#/components/text/Icon';
import { Text } from '#/components/text/Text';
import { appWindow } from '#/components/theme/appWindow';
import { scaleFont, scaleSize } from '#/components/theme/sizeScale';
import { font_size_h1, grey_color, whitespace_lg, whitespace_xs } from '#/components/theme/themeTokens';
import { useDocumentState } from '#/documents/documentStore';
import { NoticePop } from '#/screens/dealer/NoticePop';
import { OrderingTemplates, TemplateStrip } from '#/screens/dealer/OrderingTemplates';
import type { CategoryTreeNode } from '#/services/goods/categoryTree';
import type { GoodsQuery } from '#/services/goods/goodsService';
import { navigate } from '#/services/navigation/rootNavigation';
import { setPreferences } from '#/services/session/preferences';
import { dispatch, useSession } from '#/services/session/session';
import { $t } from '#/services/text/intl';
import { WholesaleGoodsCard } from '#/trade/wholesale/booking/WholesaleGoodsCard';
import {
  catalogueFields,
  clientMenu,
  clientSorts,
  initialCatalogueFilter,
  keepSwitches,
  specialQuery,
  wholeCatalogue,
} from '#/trade/wholesale/catalogueFilter';
import { cart } from '#/trade/wholesale/portal/dealerCart';
import { hasTemplates, lacksTemplate, shelfGoods } from '#/trade/wholesale/portal/dealerGoods';
import {
  findClientNotices,
  getDealerItems,
  getDealerLabels,
  getLevelCategories,
} from '#/trade/wholesale/portal/dealerService';

/** Shows the goods that a client may order, by category. */
export function GoodsTab() {
  const clientFid = useDocumentState(cart, ({ order }) => order.clientFid);
  const clientRequestTimeFoodId = useDocumentState(cart, ({ order }) => order.clientRequestTimeFoodId);
  const asker = { clientFid, clientRequestTimeFoodId };
  const isClosed = lacksTemplate(asker);
  // The goods also depend on the switches of the client's own page.
  useSession(({ preferences }) => preferences);

  // The goods are shown without labels if these can't be read.
  const { data: labels } = useLoad(() => getDealerLabels(2).catch(() => []));
  const filter = useFilter({
    defaultValue: wholeCatalogue,
    initialValue: initialCatalogueFilter(),
    data: catalogueFields(labels ?? [], { hidden: 'enableOnlineWholesale', sorts: clientSorts() }),
    onChange: keepSwitches,
  });
  const query = shelfGoods(asker, filter.state);
  const { branchNum, filterInverytoryAmountZero, queryOnlyNew, clientRequestTimeFoodId: template } = query;
  const categories = useLoad(async () => {
    if (isClosed) return [];
    const asked = { clientFid, branchNum, clientRequestTimeFoodId: template, filterInverytoryAmountZero, queryOnlyNew };
    return getLevelCategories({ ...asked, showCategoryNew: true });
  }, [isClosed, clientFid, branchNum, template, filterInverytoryAmountZero, queryOnlyNew]);

  return (
    <Page>
      <Header
        left={<SearchField />}
        right={
          <HeaderButton aria-label={$t({ defaultMessage: '筛选' })} onPress={filter.toggleModal}>
            <Icon name="filter" size={scaleFont(40)} color="#fff" />
          </HeaderButton>
        }
      />
      <View style={styles.body}>
        {isClosed ? (
          <OrderingTemplates />
        ) : (
          <>
            {hasTemplates() && <TemplateStrip />}
            <Loaded from={{ ...categories, data: labels && categories.data }}>
              {(tree) => <Shelf menu={clientMenu(labels ?? [], tree)} query={query} />}
            </Loaded>
          </>
        )}
        {filter.modal}
        <Notices />
      </View>
    </Page>
  );
}

/** Shows pinned notices before the client orders, once on each device. */
function Notices() {
  const confirmed = useSession(({ preferences }) => preferences.confirmedNotices);
  const [isClosed, setClosed] = useState(false);
  const { data: notices = [] } = useLoad(findClientNotices, [], { onError: console.warn });
  const pinned = notices.filter(({ noticeTop }) => noticeTop);
  const waiting = pinned.filter(({ noticeId }) => !confirmed?.includes(noticeId));
  if (isClosed || !waiting.length) return null;
  const close = (areRead: boolean) => {
    setClosed(true);
    if (areRead) dispatch(setPreferences({ confirmedNotices: pinned.map(({ noticeId }) => noticeId) }));
  };
  return <NoticePop notices={waiting} close={close} />;
}

function Shelf({ menu, query }: { menu: CategoryTreeNode[]; query: GoodsQuery }) {
  // This text doesn't change with a quantity, so the goods aren't drawn again.
  const codes = useDocumentState(cart, ({ order }) => order.details.map((line) => line.itemCategoryCode).join());
  // A saved order reduces the stock and the client's limit for the day.
  const isSaved = useDocumentState(cart, ({ order }) => order.attempt?.state === 'saved');
  return (
    <GoodsList
      categories={menu}
      noItemWrapper
      // The first goods are drawn at once, the others while the cover is still shown.
      initialNumToRender={4}
      extraDeps={[query, isSaved]}
      goods={codes ? codes.split(',').map((code) => ({ code })) : []}
      fetch={({ activeCategory, page, limit }) => {
        const special = specialQuery(activeCategory);
        // A blank stands for all categories.
        return getDealerItems(special ? ' ' : activeCategory, page, limit, { ...query, ...special });
      }}
      renderItem={({ item }) => (
        <WholesaleGoodsCard
          booking={cart}
          goods={item}
          onPress={(goods, line) => navigate('dealer/detail', { goods, item: line, doc: cart.key })}
        />
      )}
    />
  );
}

/** Looks like a search field, and opens the search. */
const SearchField = () => (
  <Touchable onPress={() => navigate('dealer/search')} style={styles.search}>
    <Icon name="search" size={font_size_h1} color={grey_color} />
    <Text size="h4" color="light">
      {$t({ defaultMessage: '搜索商品' })}
    </Text>
  </Touchable>
);

const styles = StyleSheet.create({
  body: { flex: 1 },
  search: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: whitespace_xs,
    // Leaves room for the filter on narrow phones.
    width: Math.min(scaleSize(570), appWindow().width - scaleSize(144)),
    height: scaleSize(60),
    marginLeft: whitespace_lg,
    paddingHorizontal: scaleSize(20),
    borderRadius: scaleSize(30),
    backgroundColor: '#fff',
  },
});
