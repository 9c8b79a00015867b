import { GoodsChoice } from '#/components/goods/GoodsChoice';
import { CameraScanner } from '#/components/media/CameraScanner';
import { DocumentList } from '#/documents/DocumentList';
import { paging } from '#/services/http/paging';
import { closeScreen } from '#/services/navigation/closeScreen';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';
import { type ExpirationGoods, searchExpirationGoods } from '#/trade/stock/shelfLife/itemExpirationService';

export interface Params {
  onChange?: (goods: ExpirationGoods) => void;
}

/** Chooses the goods whose production date is recorded. */
function ExpirationGoodsSearch({ navigation, route }: ScreenProps<Params>) {
  const { onChange } = route.params ?? {};
  const choose = (goods: ExpirationGoods) => {
    if (!onChange) return;
    onChange(goods);
    closeScreen(navigation, route);
  };
  return (
    <DocumentList<ExpirationGoods>
      navigation={navigation}
      search={{ placeholder: $t({ defaultMessage: '搜索' }), onScan: (code, search) => search(code), scansAbove: true }}
      fetch={({ keywords, page, limit }) =>
        searchExpirationGoods({ keywords, queryByGradeBarcode: true, ...paging(page, limit) })
      }
      gap={0}
      keyExtractor={({ itemNum }) => String(itemNum)}
      renderItem={(goods) => (
        <GoodsChoice
          goods={goods}
          facts={[
            !!goods.itemValidPeriod && $t({ defaultMessage: '有效日期：{days} 天' }, { days: goods.itemValidPeriod }),
          ]}
          onPress={choose}
        />
      )}
    />
  );
}

export const StackScreen = defineScreen<Params>({
  name: 'vio/inventory-warranty/search',
  component: ExpirationGoodsSearch,
  options: { title: $t({ defaultMessage: '商品搜索' }), headerRight: () => <CameraScanner /> },
});
