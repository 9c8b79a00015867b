import { useRequest } from '#/components/hooks/useRequest';
import { choose } from '#/components/overlay/ask';
import { scanItem } from '#/devices/scanner/scanItem';
import { getGradeItem } from '#/services/goods/goodsService';
import type { GoodsGrade } from '#/services/goods/records';
import { navigate } from '#/services/navigation/rootNavigation';
import { dispatch } from '#/services/session/session';
import { $t } from '#/services/text/intl';
import { goodsSearchSlice } from '#/trade/goods/search/goodsDrafts';
import { getScannedGoods, type QueriedGoods } from '#/trade/goods/search/goodsQueryService';

const GRADED = 10;

const openDetail = (itemNum: number): void => navigate('vio/goods-search/detail', { itemNum });

/** Asks for one of the grades, unless the code names it. */
async function chooseGrade(grades: GoodsGrade[], code?: string): Promise<GoodsGrade | undefined> {
  const scanned = code ? grades.find(({ itemGradeBarcode }) => itemGradeBarcode === code) : undefined;
  const options = grades.map((grade) => ({ label: grade.itemGradeName, value: grade }));
  return scanned ?? choose($t({ defaultMessage: '选择明细商品' }), options);
}

/**
 * Shows a product that was pressed or scanned: in its detail, or where `showIn` puts it. Of graded goods the user chooses
 * a grade first.
 */
export function useOpenGoods(showIn: (itemNum: number) => void = openDetail) {
  const show = (item: QueriedGoods) => {
    dispatch(goodsSearchSlice.actions.setState({ item }));
    showIn(item.itemNum);
  };
  const showGrade = async (goods: QueriedGoods, grades: GoodsGrade[], code?: string) => {
    const grade = await chooseGrade(grades, code);
    if (grade) show({ ...goods, posItemGrades: [grade] });
  };
  const { run: openGraded } = useRequest(
    async (goods: QueriedGoods, code?: string) => ({ goods, code, grades: await getGradeItem(goods.itemNum) }),
    {
      toast: $t({ defaultMessage: '加载中' }),
      onSuccess: ({ goods, code, grades }) => (grades.length ? void showGrade(goods, grades, code) : show(goods)),
    },
  );
  const open = (goods: QueriedGoods, code?: string) => {
    if (goods.itemType === GRADED) void openGraded(goods, code);
    else show(goods);
  };
  const scan = (code: string) => scanItem(getScannedGoods(code), (goods) => open(goods, code));
  return { open, scan };
}
