import type { ReactNode } from 'react';
import { Search } from '#/components/list/Search';
import { SearchBarScan } from '#/components/list/SearchBarScan';
import { tellFailure } from '#/components/overlay/tellFailure';
import { Scanner } from '#/devices/scanner/Scanner';
import { scanItem } from '#/devices/scanner/scanItem';
import { $t } from '#/services/text/intl';
import { type PricedGoods, retailGoods, type WorkingBranch } from '#/trade/till/retailGoods';

interface Props {
  branch: WorkingBranch;
  /** Called with a pressed product, or a scanned one and its code. Errors are shown to the user. */
  onTake: (goods: PricedGoods, code?: string) => Promise<void>;
  renderItem: (goods: PricedGoods, onPress: () => void) => ReactNode;
  /** Other data that the rows depend on. */
  extraData?: unknown;
}

/** A search for goods with the prices of a branch, by text or by scan. */
export const RetailGoodsSearch = ({ branch, onTake, renderItem, extraData }: Props) => (
  <>
    <Scanner
      onSuccess={(code) =>
        scanItem(retailGoods.getItemByScan(code, branch), (goods) => onTake(goods, code), code, {
          changeMessageType: true,
        })
      }
    />
    <Search<PricedGoods>
      preFetch
      renews={false}
      limit={10}
      placeholder={$t({ defaultMessage: '输入商品名称、代码、条码、助记码查询' })}
      right={<SearchBarScan />}
      extraData={extraData}
      fetch={({ keywords, page, limit }) => retailGoods.searchItems(keywords, page, limit, { ...branch })}
      keyExtractor={({ itemNum }) => String(itemNum)}
      renderItem={({ item }) => renderItem(item, () => void onTake(item).catch(tellFailure))}
    />
  </>
);
