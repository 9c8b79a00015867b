import type { OrderLine } from '#/services/goods/records';
import { pick } from '#/services/http/pick';

/**
 * What a save does with a field: it sends it as it is, sends what it makes of it, or leaves it out as it is only shown.
 * "typed" is what people fill in, where the kind sends it.
 */
type FieldUse = 'sent' | 'made' | 'shown' | 'typed';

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

/**
 * What a save does with the fields that any line may have. A kind that sends more of them overrides this. Changes that
 * others have made to "typed" fields aren't overwritten without a question.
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
