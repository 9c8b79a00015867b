import { pickFrom } from '#/components/picker/pickFrom';
import type { KitMember } from '#/services/goods/records';
import { navigate } from '#/services/navigation/rootNavigation';
import type { RouteName } from '#/services/navigation/routes';
import type { GoodsDraft } from '#/trade/goods/record/goodsDraft';

/** Opens the screen of a part of the record. It returns its copy when the user confirms it. */
const part = async <Part>(route: RouteName, params: object): Promise<Part | undefined> =>
  (await pickFrom<[Part]>(route, params))?.[0];

export const editPrices = (prices: GoodsDraft) => part<GoodsDraft>('vio/goods-info/other-prices', { prices });
export const editUnits = (units: GoodsDraft) => part<GoodsDraft>('vio/goods-info/other-units', { units });
export const editBarcodes = (item: GoodsDraft) => part<GoodsDraft>('vio/goods-info/select-code', { item });
/** Shows the barcodes. The main barcode stands first, as in a record that was just read. */
export async function showBarcodes({ itemBarcode = '', itemBars = [], itemEnableBarRate }: GoodsDraft) {
  navigate('vio/goods-info/select-code-detail', {
    item: { itemBars: [{ itemBarCode: itemBarcode }, ...itemBars], itemEnableBarRate },
  });
  return undefined;
}
export const editGrades = (item: GoodsDraft, editable: boolean) =>
  part<GoodsDraft>('vio/goods-info/grade-items', { item, editable, isNewGoods: !item.itemNum });

interface KitLook {
  title?: string;
  editable: boolean;
}
/** Edits the members of a kit. The kit can't contain itself. */
export const editKit = ({ itemNum, itemType, posItemKits }: GoodsDraft, look: KitLook) =>
  part<KitMember[]>('vio/goods-info/kits', { ...look, itemNum, itemType, value: posItemKits });
