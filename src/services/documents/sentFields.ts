import type { OrderLine } from '#/services/goods/records';
import { pick } from '#/services/http/pick';

/**
 * How a save treats a field: "sent" unchanged, "made" from other data, or only "shown" and not sent. "typed" fields are
 * filled in by users, and sent by some kinds.
 */
type FieldUse = 'sent' | 'made' | 'shown' | 'typed';

/** Lists every field of a document, so that a new field can't be forgotten in the save. */
export type FieldUses<Doc> = Record<keyof Doc, FieldUse>;

type SentName<Uses> = { [Field in keyof Uses]: Uses[Field] extends 'sent' ? Field : never }[keyof Uses];
export type SentFields<Doc, Uses> = Partial<Pick<Doc, SentName<Uses> & keyof Doc>>;

/** Returns the fields that a save sends unchanged. */
export const sentFields = <Doc extends object, Uses extends FieldUses<Doc>>(doc: Doc, uses: Uses) =>
  pick(
    doc,
    (Object.keys(uses) as (keyof Doc)[]).filter((field) => uses[field] === 'sent'),
  ) as SentFields<Doc, Uses>;

/** The uses of fields that most kinds share. */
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

/**
 * The uses of fields that any line may have. A kind that sends more of them overrides these. Changes by others to
 * "typed" fields are only overwritten after a question.
 */
export const LINE_USES = {
  orderDetailNum: 'shown',
  itemNum: 'typed',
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
  itemUseUnit: 'typed',
  itemUseRate: 'shown',
  itemAssistUnit: 'shown',
  preItemUseRate: 'shown',
  itemUseQty: 'typed',
  itemQty: 'shown',
  itemAssistQty: 'made',
  itemPrice: 'shown',
  itemUsePrice: 'typed',
  itemStdPrice: 'shown',
  itemMoney: 'made',
  itemRegularPrice: 'shown',
  policyNo: 'shown',
  policyFid: 'shown',
  policyPrice: 'shown',
  orderDetailPolicyPrice: 'shown',
  bookDetailPolicyPrice: 'shown',
  wholesaleBookDiscountAmount: 'shown',
  itemPresentUnit: 'shown',
  itemPresentUseRate: 'made',
  itemPresentUseQty: 'typed',
  itemPresentQty: 'shown',
  itemLotNumber: 'typed',
  itemTare: 'typed',
  itemStdTare: 'shown',
  itemProductDate: 'typed',
  itemInventoryQty: 'shown',
  lotCostPrice: 'shown',
  itemCostPrice: 'shown',
  itemMemo: 'typed',
  itemAreaSize: 'shown',
  itemAreaWeight: 'shown',
} satisfies FieldUses<OrderLine>;
