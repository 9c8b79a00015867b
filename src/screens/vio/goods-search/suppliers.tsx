import { searchOwnBranch } from '#/components/picker/optionPickers';
import { DocumentList } from '#/documents/DocumentList';
import { DocumentRow } from '#/documents/DocumentRow';
import { relationFacts } from '#/screens/vio/goods-search/relationFacts';
import type { GoodsRecord } from '#/services/goods/records';
import { paging } from '#/services/http/paging';
import { navigate } from '#/services/navigation/rootNavigation';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { useSession } from '#/services/session/session';
import { $t } from '#/services/text/intl';
import type { Option } from '#/services/text/sharedEnums';
import { getGoodsSuppliers, type ItemSupplier } from '#/trade/goods/search/goodsQueryService';

export interface Params {
  item: GoodsRecord;
}

interface SupplierFilter {
  /** The user's own branch unless given. */
  branch?: Option<number>;
}

const noFilter: SupplierFilter = { branch: undefined };

/** Shows the suppliers of a product, the latest purchase first. */
function GoodsSuppliers({ navigation, route }: ScreenProps<Params>) {
  const { item } = route.params ?? {};
  const { branchNum } = useSession(({ user }) => user);
  return (
    <DocumentList<ItemSupplier, SupplierFilter>
      navigation={navigation}
      search={{ placeholder: $t({ defaultMessage: '输入供应商名称查询' }) }}
      filter={{
        defaultValue: noFilter,
        data: [{ key: 'branch', type: 'select', label: $t({ defaultMessage: '门店' }), group: searchOwnBranch }],
      }}
      fetch={async ({ page, limit, keywords, filter }) =>
        item
          ? getGoodsSuppliers({
              supplierName: keywords,
              itemNum: item.itemNum,
              branchNums: filter.branch?.value ?? branchNum,
              ...paging(page, limit),
              sortField: 'storeItemSupplierLastestTime',
              sortType: 'DESC',
            })
          : []
      }
      keyExtractor={({ supplierNum }) => String(supplierNum)}
      renderItem={(supplier) => (
        <DocumentRow
          number={supplier.supplierName}
          facts={relationFacts(supplier)}
          onPress={() => navigate('vio/goods-search/supplier', { supplier, goods: item })}
        />
      )}
    />
  );
}

export const StackScreen = defineScreen<Params>({
  name: 'vio/goods-search/suppliers',
  component: GoodsSuppliers,
  options: { title: $t({ defaultMessage: '供应商' }) },
});
