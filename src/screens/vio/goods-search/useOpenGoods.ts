import { tellFailure } from '#/components/overlay/tellFailure';
import { scanItem } from '#/devices/scanner/scanItem';
import { GRADED } from '#/services/goods/gradeOver';
import { navigate } from '#/services/navigation/rootNavigation';
import { dispatch } from '#/services/session/session';
import { $t } from '#/services/text/intl';
import { pickGrade } from '#/trade/goods/pickGrade';
import { goodsSearchSlice } from '#/trade/goods/search/goodsDrafts';
import { getScannedGoods, type QueriedGoods } from '#/trade/goods/search/goodsQueryService';

const openDetail = (itemNum: number): void => navigate('vio/goods-search/detail', { itemNum });

/**
 * Opens a pressed or scanned product in its detail, or calls `showIn`. For graded goods the user first chooses a grade.
 */
export function useOpenGoods(showIn: (itemNum: number) => void = openDetail) {
  const show = (item: QueriedGoods) => {
    dispatch(goodsSearchSlice.actions.setState({ item }));
    showIn(item.itemNum);
  };
  const open = async (goods: QueriedGoods, code?: string) => {
    if (goods.itemType !== GRADED) return show(goods);
    const title = $t({ defaultMessage: '选择明细商品' });
    const picked = await pickGrade(goods, { title, code, takesPlain: true });
    if (picked) show(picked.grade ? { ...goods, posItemGrades: [picked.grade] } : goods);
  };
  return {
    open: (goods: QueriedGoods) => void open(goods).catch(tellFailure),
    scan: (code: string) => scanItem(getScannedGoods(code), (goods) => open(goods, code).catch(tellFailure)),
  };
}
