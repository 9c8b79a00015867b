import { formFacts } from '#/components/form/formFacts';
import { confirm } from '#/components/overlay/ask';
import { readAgain } from '#/documents/readAgain';
import type { Step } from '#/documents/steps';
import { may } from '#/services/rights/may';
import { $t } from '#/services/text/intl';
import { attributeRows } from '#/trade/till/itemAttribute/attributeRows';
import {
  type BranchItemAttribute,
  branchItemUpdateAttribute,
  EDIT_ATTRIBUTES,
  readAttribute,
} from '#/trade/till/itemAttribute/branchItemAttributeService';

/** The settings as they were opened, and with the user's changes. */
interface EditedAttribute {
  opened: BranchItemAttribute;
  record: BranchItemAttribute;
}

/** `category` is the category of the list that contained the product. */
export const savingAttribute = (category: string, after: () => void): Step<EditedAttribute> => ({
  text: $t({ defaultMessage: '保存' }),
  isOffered: () => may(EDIT_ATTRIBUTES),
  checks: [
    () => confirm($t({ defaultMessage: '确认保存商品属性吗?' })),
    readAgain(({ opened }) => readAttribute(opened, category), {
      facts: (record) => formFacts(record, attributeRows(record)),
    }),
  ],
  act: ({ record }) => branchItemUpdateAttribute(record),
  after,
});
