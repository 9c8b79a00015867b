import type { OrderLine } from '#/services/goods/records';
import { pick } from '#/services/http/pick';

/** What a save does with a field: it sends it as it is, sends what it makes of it, or leaves it out as it is only shown. */
type FieldUse = 'sent' | 'made' | 'shown';

/** Names what becomes of every field of a document, so that nobody adds one that is lost when it is saved. */
export type FieldUses<Doc> = Record<keyof Doc, FieldUse>;

type SentName<Uses> = { [Field in keyof Uses]: Uses[Field] extends 'sent' ? Field : never }[keyof Uses];
export type SentFields<Doc, Uses> = Partial<Pick<Doc, SentName<Uses> & keyof Doc>>;

/** What a save sends of a document as it is. */
export const sentFields = <Doc extends object, Uses extends FieldUses<Doc>>(doc: Doc, uses: Uses) =>
  pick(
    doc,
    (Object.keys(uses) as (keyof Doc)[]).filter((field) => uses[field] === 'sent'),
  ) as SentFields<Doc, Uses>;

/** What becomes of the fields that most kinds have in common. */
export const COMMON_USES = {
  branchName: 'shown',
  storehouseName: 'shown',
  orderCreateTime: 'shown',
  orderAuditor: 'made',
  orderAuditTime: 'shown',
  orderState: 'shown',
  orderStateName: 'shown',
  details: 'made',
  images: 'shown',
  attempt: 'shown',
} as const;

/** What becomes of a field that any line may have. A kind that sends it says so. */
export const LINE_USES = {
  orderDetailNum: 'shown',
  itemNum: 'shown',
  itemGradeNum: 'shown',
  itemCode: 'shown',
  itemName: 'shown',
  itemSpec: 'shown',
  itemPinyin: 'shown',
  itemBarcode: 'shown',
  itemBarcodes: 'shown',
  itemType: 'shown',
  itemCostMode: 'shown',
  itemCategoryCode: 'shown',
  posImageDTOS: 'shown',
  itemUnit: 'shown',
  itemUseUnit: 'shown',
  itemUseRate: 'shown',
  itemAssistUnit: 'shown',
  preItemUseRate: 'shown',
  itemUseQty: 'shown',
  itemQty: 'shown',
  itemAssistQty: 'shown',
  itemPrice: 'shown',
  itemUsePrice: 'shown',
  itemStdPrice: 'shown',
  itemMoney: 'shown',
  itemRegularPrice: 'shown',
  policyNo: 'shown',
  policyFid: 'shown',
  policyPrice: 'shown',
  orderDetailPolicyPrice: 'shown',
  bookDetailPolicyPrice: 'shown',
  wholesaleBookDiscountAmount: 'shown',
  itemPresentUnit: 'shown',
  itemPresentUseRate: 'shown',
  itemPresentUseQty: 'shown',
  itemPresentQty: 'shown',
  itemLotNumber: 'shown',
  itemTare: 'shown',
  itemStdTare: 'shown',
  itemProductDate: 'shown',
  itemInventoryQty: 'shown',
  lotCostPrice: 'shown',
  itemCostPrice: 'shown',
  itemMemo: 'shown',
  itemAreaSize: 'shown',
  itemAreaWeight: 'shown',
} satisfies FieldUses<OrderLine>;
