import { useLoad } from '#/components/hooks/useLoad';
import { type FundBusinessType, fetchBusinessInfos } from '#/services/fund/fundPaymentService';
import type { Option } from '#/services/text/sharedEnums';
import { inWords, wordOptions } from '#/services/text/storedWords';

const USUAL = ['商品', '储值卡', '费用', '业务费用'];

/**
 * Returns the business types to choose from. Companies with types of their own have more than the usual four, and their
 * list is complete.
 */
export const businessTypeOptions = (own: readonly FundBusinessType[] = []): Option[] =>
  own.length > USUAL.length
    ? own.map(({ name, business_type }) => ({ label: inWords(name), value: business_type }))
    : wordOptions(USUAL);

/** Returns the business types of fund documents. Until the server has replied these are the usual four. */
export const useBusinessTypes = (onError?: (error: unknown) => void): Option[] =>
  businessTypeOptions(useLoad(fetchBusinessInfos, [], { onError }).data);

/** Returns the name of a business type. An unknown code is returned as its own name. */
export const businessTypeName = (types: readonly Option[], code: string): string =>
  types.find(({ value }) => value === code)?.label ?? inWords(code);
