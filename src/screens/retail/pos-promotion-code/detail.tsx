import { useLoad } from '#/components/hooks/useLoad';
import { Loaded } from '#/components/page/Loaded';
import { NewBarcode } from '#/screens/retail/pos-promotion-code/NewBarcode';
import { SavedBarcode } from '#/screens/retail/pos-promotion-code/SavedBarcode';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';
import { ownBranch } from '#/trade/till/promotionBarcode/barcodeKind';
import { limitTimePolicyBarcodeFindCode } from '#/trade/till/promotionBarcode/promotionBarcodeService';

export interface Params {
  /** The id of a saved barcode; absent for new ones. */
  id?: string;
}

async function readBarcode(id: string) {
  const [record] = await limitTimePolicyBarcodeFindCode({ branch_num: ownBranch().branchNum, barcodes: [id] });
  if (!record) throw new Error($t({ defaultMessage: '未查询到该条码相关信息' }));
  return record;
}

function KnownBarcode({ id, navigation }: Pick<ScreenProps, 'navigation'> & { id: string }) {
  const found = useLoad(() => readBarcode(id), [id]);
  return (
    <Loaded from={found}>
      {(record) => <SavedBarcode navigation={navigation} record={record} reload={() => void found.reload()} />}
    </Loaded>
  );
}

export const StackScreen = defineScreen<Params>({
  name: 'retail/pos-promotion-code/detail',
  component: ({ navigation, route }) =>
    route.params?.id ? (
      <KnownBarcode id={route.params.id} navigation={navigation} />
    ) : (
      <NewBarcode navigation={navigation} />
    ),
  options: { title: $t({ defaultMessage: '限时促销条码' }) },
});
