import { CameraScanner } from '#/components/media/CameraScanner';
import { Scanner } from '#/devices/scanner/Scanner';
import { scanItem } from '#/devices/scanner/scanItem';
import { GoodsSearch } from '#/documents/GoodsSearch';
import { CountGoodsRow, openCountedGoods } from '#/screens/vio/stock-taking/CountGoodsRow';
import { useCountedGoods } from '#/screens/vio/stock-taking/useCountedGoods';
import { checkBarCode } from '#/services/goods/scaleLabel';
import { defineScreen } from '#/services/navigation/screenDefinition';
import { getSession } from '#/services/session/session';
import { $t } from '#/services/text/intl';

/** Finds the goods of an order by words. */
function SearchCountGoods() {
  const { findGoods, findScanned } = useCountedGoods();
  const scan = (code: string) => {
    const goodsCode = checkBarCode(code, getSession().setting.barcodeParams.preBarcode);
    return scanItem(findScanned(goodsCode), openCountedGoods, goodsCode, { multiple: true });
  };
  return (
    <>
      <Scanner onSuccess={scan} />
      <GoodsSearch
        limit={10}
        searchItems={(keywords, page, limit) => findGoods({ keywords }, page, limit)}
        renderItem={(goods) => <CountGoodsRow goods={goods} />}
      />
    </>
  );
}

export const StackScreen = defineScreen({
  name: 'vio/stock-taking/search',
  component: SearchCountGoods,
  options: { title: $t({ defaultMessage: '商品查询' }), headerRight: () => <CameraScanner /> },
});
