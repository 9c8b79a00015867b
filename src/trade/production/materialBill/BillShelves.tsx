import { ActionFooter } from '#/components/button/ActionFooter';
import { GoodsChoice } from '#/components/goods/GoodsChoice';
import { GoodsList } from '#/components/goods/GoodsList';
import { useCategories } from '#/components/hooks/useCategories';
import { Page } from '#/components/page/Page';
import { GoodsSearch } from '#/documents/GoodsSearch';
import { LineCount } from '#/documents/LineCount';
import type { GoodsQuery } from '#/services/goods/goodsService';
import { paging } from '#/services/http/paging';
import { navigate } from '#/services/navigation/rootNavigation';
import { useSession } from '#/services/session/session';
import { $t } from '#/services/text/intl';
import { type Bill, useBillOrder } from '#/trade/production/materialBill/billDocument';
import type { BillGoods } from '#/trade/production/materialBill/materialBill';
import { getMaterialBillGoods } from '#/trade/production/materialBill/materialBillService';

interface Props {
  bill: Bill;
  /** Changes the query, which finds manufactured goods by default. */
  query?: GoodsQuery;
  onPress: (goods: BillGoods) => void;
}

/** The query for materials, which can be any product. */
export const anyGoods: GoodsQuery = { itemManufactureFlag: undefined };

/** Goods by category, for a material bill. */
export function BillShelves({ bill, query, onPress }: Props) {
  const categories = useCategories();
  const branchNum = useSession(({ user }) => user.branchNum);
  const { details } = useBillOrder(bill);
  return (
    <Page>
      <GoodsList<BillGoods>
        categories={categories}
        noItemWrapper
        fetch={({ activeCategory: categoryCode, page, limit }) =>
          getMaterialBillGoods({ categoryCode, branchNum, ...query, ...paging(page, limit) })
        }
        renderItem={({ item }) => <GoodsChoice goods={item} onPress={onPress} />}
      />
      <ActionFooter
        left={<LineCount count={details.length} />}
        actions={[
          {
            text: $t({ defaultMessage: '清单' }),
            type: 'primary',
            onPress: () => navigate('wms/material-bill/order', { doc: bill.key }),
          },
        ]}
      />
    </Page>
  );
}

export function BillSearch({ bill, query, onPress }: Props) {
  const { branchNum } = useBillOrder(bill);
  return (
    <GoodsSearch
      limit={10}
      searchItems={(keywords, page, limit) =>
        getMaterialBillGoods({ keywords, branchNum, ...query, ...paging(page, limit) })
      }
      renderItem={(goods) => <GoodsChoice goods={goods} onPress={onPress} />}
    />
  );
}
