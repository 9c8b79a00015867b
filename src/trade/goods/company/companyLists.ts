/** Lists of companies with special rules. Each one is a build setting with company ids joined by ",". */
const list = (companyIds = ''): number[] => companyIds.split(',').filter(Boolean).map(Number);

/** Companies that require these fields in product records. */
export const companySpecialRule = {
  spec: list(process.env.EXPO_PUBLIC_GOODS_SPEC_COMPANY_IDS),
  tax_code: list(process.env.EXPO_PUBLIC_GOODS_TAX_CODE_COMPANY_IDS),
  item_in_tax: list(process.env.EXPO_PUBLIC_GOODS_IN_TAX_COMPANY_IDS),
  item_out_tax: list(process.env.EXPO_PUBLIC_GOODS_OUT_TAX_COMPANY_IDS),
};
/** Companies that need separate specs for each wholesale unit. */
export const newWHSSpecialCompanyId = list(process.env.EXPO_PUBLIC_WHOLESALE_SPEC_COMPANY_IDS);
