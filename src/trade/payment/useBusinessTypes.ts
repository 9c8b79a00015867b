import { useLoad } from '#/components/hooks/useLoad';
import { type FundBusinessType, fetchBusinessInfos } from '#/services/fund/fundPaymentService';
import type { Option } from '#/services/text/sharedEnums';
import { inWords, wordOptions } from '#/services/text/storedWords';

const USUAL = ['商品', '储值卡', '费用', '业务费用'];

/** Companies with kinds of their own have more than the usual four, and name all of them. */
export const businessTypeOptions = (own: readonly FundBusinessType[] = []): Option[] =>
  own.length > USUAL.length
    ? own.map(({ name, business_type }) => ({ label: inWords(name), value: business_type }))
    : wordOptions(USUAL);

/** The business types that fund documents are told apart by. Until the server has answered they are the usual four. */
export const useBusinessTypes = (onError?: (error: unknown) => void): Option[] =>
  businessTypeOptions(useLoad(fetchBusinessInfos, [], { onError }).data);

/** The name of a business type; one that isn't among them is its own name. */
export const businessTypeName = (types: readonly Option[], code: string): string =>
  types.find(({ value }) => value === code)?.label ?? inWords(code);
