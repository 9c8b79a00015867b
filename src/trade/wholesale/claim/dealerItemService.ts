import { getItemsAftersalesByField, wholesaleLookups } from '#/trade/wholesale/portal/dealerService';
import { returnLookups } from '#/trade/wholesale/return/wholesaleBackService';

/** What wholesale clients see of the goods that they have bought. */
const rules = {
  defaults: returnLookups.defaults,
  extra: `${returnLookups.extra},posItemMatrix,itemValidPeriod`,
  prepare: returnLookups.prepare,
};

export const { getItems: getClaimItems, searchItems: searchClaimItems } = wholesaleLookups(rules);
/** Only goods that can be sent back. */
export const { searchItems: searchItemsAftersales } = wholesaleLookups({
  ...rules,
  calls: { byText: getItemsAftersalesByField },
});
