import { useRef } from 'react';
import type { FlatList } from 'react-native';
import { askToClearGoods } from '#/components/header/askToClearGoods';
import { useHeaderActions } from '#/components/header/useHeaderActions';
import { SetAmount } from '#/components/input/SetAmount';
import { mayScan } from '#/components/media/CameraScanner';
import { Scanner } from '#/devices/scanner/Scanner';
import { useScanQueue } from '#/devices/scanner/useScanQueue';
import { useDocumentState } from '#/documents/documentStore';
import { navigate } from '#/services/navigation/rootNavigation';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';
import { PriceTagList } from '#/trade/till/priceTag/PriceTagList';
import { askForTags, type PriceTagLine, posPriceTagSlice, priceTagDraft } from '#/trade/till/priceTag/priceTagDraft';
import { usePriceTagSubmit } from '#/trade/till/priceTag/priceTagKind';
import { scanPriceTag } from '#/trade/till/priceTag/scanPriceTag';

/** After these milliseconds the list shows the new row. */
const DRAWN = 200;

/** Requests price tags by scanning products one after the other. */
function PriceTagScan({ navigation }: ScreenProps) {
  const list = useRef<FlatList<PriceTagLine>>(null);
  const isEmpty = useDocumentState(priceTagDraft, ({ details }) => !details.length);
  const submit = usePriceTagSubmit({ leave: () => navigation.popToTop(), alwaysOffersAudit: true });
  const scans = useScanQueue(async (code) => {
    const line = await scanPriceTag(code);
    if (line) setTimeout(() => list.current?.scrollToEnd(), DRAWN);
    return line;
  });

  const clear = async () => {
    if (await askToClearGoods()) priceTagDraft.dispatch(posPriceTagSlice.actions.clear());
  };
  const openCamera = async () => {
    if (!(await mayScan())) return;
    navigate('retail/pos-price-tag/scan', {
      onBarCodeRead: async (code, show) => {
        const line = await scans.push(code);
        if (line) show(line);
      },
    });
  };
  useHeaderActions(navigation, [
    { title: $t({ defaultMessage: '搜索' }), icon: 'search', onPress: () => navigate('retail/pos-price-tag/search') },
    { title: $t({ defaultMessage: '扫码' }), icon: 'scan', onPress: () => void openCamera() },
    { title: $t({ defaultMessage: '清空' }), disabled: isEmpty, onPress: () => void clear() },
  ]);

  return (
    <>
      <Scanner queue={scans} />
      <PriceTagList
        listRef={list}
        renderCopies={(line) => (
          <SetAmount value={line.itemAmount} precision={0} onChange={(copies) => askForTags(line, copies)} />
        )}
        onSubmit={() => void scans.settled().then(submit)}
      />
    </>
  );
}

export const StackScreen = defineScreen({
  name: 'retail/pos-price-tag/scan-result',
  component: PriceTagScan,
  options: { title: $t({ defaultMessage: '价签申请' }) },
});
