import { useRequest } from '#/components/hooks/useRequest';
import { choose } from '#/components/overlay/ask';
import { isCovered } from '#/components/overlay/Layer';
import { Scanner } from '#/devices/scanner/Scanner';
import { scanItem } from '#/devices/scanner/scanItem';
import { getGradeItem } from '#/services/commonService/goods';
import type { GoodsGrade } from '#/services/goods/records';
import { navigate } from '#/services/navigation/rootNavigation';
import { dispatch } from '#/services/session/session';
import { $t } from '#/services/text/intl';
import { goodsSearchSlice } from '#/trade/goods/goodsDrafts';
import { getItemByScan, type QueriedGoods } from '#/trade/goods/goodsQueryService';

const GRADED = 10;

function show(item: QueriedGoods): void {
  dispatch(goodsSearchSlice.actions.setState({ item }));
  navigate('vio/goods-search/detail', { itemNum: item.itemNum });
}

async function chooseGrade(goods: QueriedGoods, grades: GoodsGrade[], code?: string): Promise<void> {
  const scanned = code ? grades.find(({ itemGradeBarcode }) => itemGradeBarcode === code) : undefined;
  const options = grades.map((grade) => ({ label: grade.itemGradeName, value: grade }));
  const grade = scanned ?? (await choose($t({ defaultMessage: '选择明细商品' }), options));
  if (grade) show({ ...goods, posItemGrades: [grade] });
}

/** Opens the detail of a goods that was pressed or scanned. Of graded goods the user chooses a grade first. */
export function useOpenGoods() {
  const { run: openGraded } = useRequest(
    async (goods: QueriedGoods, code?: string) => ({ goods, code, grades: await getGradeItem(goods.itemNum) }),
    {
      toast: $t({ defaultMessage: '加载中' }),
      onSuccess: ({ goods, code, grades }) => (grades.length ? void chooseGrade(goods, grades, code) : show(goods)),
    },
  );
  const open = (goods: QueriedGoods, code?: string) => {
    if (goods.itemType === GRADED) void openGraded(goods, code);
    else show(goods);
  };
  const scan = (code: string) =>
    // A question on the screen is answered first.
    isCovered() ? Scanner.error() : scanItem(getItemByScan(code), (goods) => open(goods, code));
  return { open, scan };
}
