/** Companies that want something their own way. Each list is a setting of the build: company ids joined by ",". */
const list = (companyIds = ''): number[] => companyIds.split(',').filter(Boolean).map(Number);

/** What a product record must say for these companies. */
export const companySpecialRule = {
  spec: list(process.env.EXPO_PUBLIC_GOODS_SPEC_COMPANY_IDS),
  tax_code: list(process.env.EXPO_PUBLIC_GOODS_TAX_CODE_COMPANY_IDS),
  item_in_tax: list(process.env.EXPO_PUBLIC_GOODS_IN_TAX_COMPANY_IDS),
  item_out_tax: list(process.env.EXPO_PUBLIC_GOODS_OUT_TAX_COMPANY_IDS),
};
/** A wholesale unit brings specs of its own there. */
export const newWHSSpecialCompanyId = list(process.env.EXPO_PUBLIC_WHOLESALE_SPEC_COMPANY_IDS);
