import { getItemsAftersalesByField, wholesaleLookups } from '#/trade/wholesale/portal/dealerService';
import { returnLookups } from '#/trade/wholesale/return/wholesaleBackService';

/** The rules for lists of goods that wholesale clients have bought. */
const rules = {
  defaults: returnLookups.defaults,
  extra: `${returnLookups.extra},posItemMatrix,itemValidPeriod`,
  prepare: returnLookups.prepare,
};

export const { getItems: getClaimItems, searchItems: searchClaimItems } = wholesaleLookups(rules);
/** Only returns goods that can be sent back. */
export const { searchItems: searchItemsAftersales } = wholesaleLookups({
  ...rules,
  calls: { byText: getItemsAftersalesByField },
});
