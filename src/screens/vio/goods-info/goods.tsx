import { useRef, useState } from 'react';
import { ConfirmFooter } from '#/components/button/ConfirmFooter';
import { GoodsList } from '#/components/goods/GoodsList';
import { useHeaderActions } from '#/components/header/useHeaderActions';
import { useFilter } from '#/components/hooks/useFilter';
import { useLoad } from '#/components/hooks/useLoad';
import { useRequest } from '#/components/hooks/useRequest';
import { useReturn } from '#/components/hooks/useReturn';
import type { ListViewRef } from '#/components/list/ListView';
import { Loaded } from '#/components/page/Loaded';
import { Page } from '#/components/page/Page';
import { ArchiveRow } from '#/screens/vio/goods-info/ArchiveRow';
import { archiveFields, filterQuery, noFilter, soldInScopes } from '#/screens/vio/goods-info/archiveFilter';
import { archiveMenu } from '#/screens/vio/goods-info/archiveMenu';
import { useDeleteTip } from '#/screens/vio/goods-info/deleteTip';
import { newGoodsRecord } from '#/screens/vio/goods-info/readGoods';
import { keepsCompanyGoods, useArchive } from '#/screens/vio/goods-info/useArchive';
import type { GoodsInfoItem } from '#/services/goods/goodsInfo';
import { getGoodsInfo } from '#/services/goods/goodsInfoService';
import { getAllCategories } from '#/services/goods/goodsService';
import { paging } from '#/services/http/paging';
import { navigate } from '#/services/navigation/rootNavigation';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { may } from '#/services/rights/may';
import { useSession } from '#/services/session/session';
import { $t } from '#/services/text/intl';
import { ARCHIVE, mayInBase } from '#/trade/goods/company/baseRights';
import { newProduct } from '#/trade/goods/company/openProduct';

/** Shows the goods archive by category. */
function GoodsArchive({ navigation }: ScreenProps) {
  const user = useSession((state) => state.user);
  const level = useSession(({ setting }) => setting.appMaxCategoryLevelSet);
  const hasSpecs = useSession(keepsCompanyGoods);
  const categories = useLoad(() => getAllCategories());
  // The user may have added a category for new goods.
  useReturn(navigation, () => void categories.reload());
  const list = useRef<ListViewRef<GoodsInfoItem>>(null);
  const shownCategory = useRef('');
  const [applied, setApplied] = useState(0);

  const filter = useFilter({
    defaultValue: noFilter,
    data: archiveFields(hasSpecs),
    onChange: () => setApplied((times) => times + 1),
  });
  useHeaderActions(navigation, [
    {
      title: $t({ defaultMessage: '搜索' }),
      icon: 'search',
      onPress: () => navigate('vio/goods-info/search', { filter: filter.state }),
    },
    { title: $t({ defaultMessage: '筛选' }), icon: 'filter', onPress: filter.toggleModal },
  ]);

  const { mayChange, open, actionsOf } = useArchive(list, useDeleteTip());
  const { run: add } = useRequest(newGoodsRecord, { onSuccess: (begun) => navigate('vio/goods-info/edit', begun) });
  const { run: addProduct } = useRequest(newProduct, {
    onSuccess: (begun) => navigate('setting-center/new-goods-info/edit', begun),
  });

  const mayAdd = mayChange && (hasSpecs ? mayInBase(`${ARCHIVE}新增`) : may('商品档案编辑'));

  return (
    <Page>
      <Loaded from={categories}>
        {(records) => (
          <GoodsList<GoodsInfoItem>
            listRef={list}
            noItemWrapper
            categories={archiveMenu(records, level)}
            extraDeps={applied}
            fetch={async ({ activeCategory, page, limit }) => {
              shownCategory.current = activeCategory;
              const itemNumString = await soldInScopes(filter.state);
              // A request with an empty list of numbers would find all goods.
              if (itemNumString === '') return [];
              return getGoodsInfo({
                branchNum: user.branchNum,
                ...filterQuery(filter.state, user),
                ...(itemNumString && { itemNumString }),
                queryItemHasMatrix: true,
                categoryCode: activeCategory,
                ...paging(page, limit),
              });
            }}
            renderItem={({ item }) => (
              <ArchiveRow goods={item} actions={actionsOf(item)} onPress={() => void open(item.itemNum)} />
            )}
          />
        )}
      </Loaded>
      {mayAdd && (
        <ConfirmFooter
          onPress={() => {
            if (hasSpecs) void addProduct(shownCategory.current.split(',')[0]);
            else void add(shownCategory.current, categories.data);
          }}
        >
          {$t({ defaultMessage: '新增' })}
        </ConfirmFooter>
      )}
      {filter.modal}
    </Page>
  );
}

export const StackScreen = defineScreen({
  name: 'vio/goods-info/goods',
  component: GoodsArchive,
  options: { title: $t({ defaultMessage: '商品档案' }) },
});
