import { confirm } from '#/components/overlay/ask';
import { pickFrom } from '#/components/picker/pickFrom';
import { alike, holdsSent } from '#/documents/alike';
import { inOrder } from '#/documents/attempt';
import { documentHandle } from '#/documents/documentHandle';
import type { DocumentStore } from '#/documents/documentStore';
import type { Opening } from '#/documents/openDocument';
import type { SavedKind } from '#/documents/savedKind';
import { byKey, layOver } from '#/services/documents/changes';
import { pick } from '#/services/http/pick';
import { useMay } from '#/services/rights/may';
import { $t } from '#/services/text/intl';
import {
  type BillGoods,
  type BillState,
  flat,
  type MaterialBillItem,
  type MaterialBillMaterial,
  type MaterialBillOrder,
  materialBillSlice,
} from '#/trade/production/materialBill/materialBill';
import {
  findBillsLike,
  getMaterialDetail,
  saveMaterialOrder,
} from '#/trade/production/materialBill/materialBillService';

export const BILL_EDIT = '物料调整单制单';
export const BILL_AUDIT = '物料调整单审核';

/** A material bill that is being edited. */
export type Bill = DocumentStore<BillState>;

const { setItem, removeItem } = materialBillSlice.actions;
export const {
  useDocument: useBill,
  useOrder: useBillOrder,
  saveLine: saveEntry,
  removeLine: removeEntry,
} = documentHandle(materialBillSlice, {
  set: setItem,
  remove: ({ itemWorkNum }: MaterialBillItem) => removeItem(String(itemWorkNum)),
});
export const useIsBillEditable = ({ orderState }: MaterialBillOrder): boolean => useMay(BILL_EDIT) && orderState <= 1;

/** Asks for a product that can be a material of the entry. */
export const pickBillMaterial = async (bill: Bill, entry: MaterialBillItem): Promise<BillGoods | undefined> =>
  (await pickFrom<[BillGoods]>('wms/material-bill/deep-goods', { entry, doc: bill.key }))?.[0];

const materials = byKey(({ itemMaterialNum }: MaterialBillMaterial) => itemMaterialNum);
const entries = byKey(
  ({ itemWorkNum }: MaterialBillItem) => itemWorkNum,
  (entry) => layOver(entry, { details: materials }),
);

export const billOpening = ({ orderFid }: Pick<MaterialBillOrder, 'orderFid'>): Opening<BillState> => ({
  slice: materialBillSlice,
  key: orderFid,
  read: async () => ({ order: await getMaterialDetail(orderFid) }),
  isEditable: ({ order }) => order.orderState <= 1,
  parts: { order: (moments) => layOver(moments, { details: entries }) },
});

/** Returns the materials of all goods in a bill, for comparisons. */
const recipesOf = ({ details }: Pick<MaterialBillOrder, 'details'>) =>
  flat(details).map((line) => pick(line, ['itemWorkNum', 'itemMaterialNum', 'posItemMaterialAmount']));

/**
 * How bills are saved. They have no request id and the reply doesn't name the bill, so after a lost reply it is found
 * by its branches and contents.
 */
export const billKind: SavedKind<BillState, unknown> = {
  number: inOrder('orderFid'),
  checks: [
    ({ order }) => order.details.length > 0 || $t({ defaultMessage: '商品明细为空' }),
    () => confirm($t({ defaultMessage: '请确认是否提交物料调整单?' }), { title: $t({ defaultMessage: '提交' }) }),
  ],
  send: ({ order }, { audit }) => saveMaterialOrder(order, audit),
  find: async ({ order }, at) =>
    alike(
      await findBillsLike(order, at),
      'orderFid',
      async ({ orderFid }) => holdsSent(recipesOf(await getMaterialDetail(orderFid)), recipesOf(order)),
      'orderCreator',
    ),
  isAudited: async ({ order }) => (await getMaterialDetail(order.orderFid)).orderState !== 1,
};
