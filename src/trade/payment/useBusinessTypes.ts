import { useLoad } from '#/components/hooks/useLoad';
import { type FundBusinessType, fetchBusinessInfos } from '#/services/fund/fundPaymentService';
import type { Option } from '#/services/text/sharedEnums';

const USUAL = ['商品', '储值卡', '费用', '业务费用'];

/** Companies with kinds of their own have more than the usual four, and name all of them. */
export const businessTypeOptions = (own: readonly FundBusinessType[] = []): Option[] =>
  own.length > USUAL.length
    ? own.map(({ name, business_type }) => ({ label: name, value: business_type }))
    : USUAL.map((name) => ({ label: name, value: name }));

/** The business types that fund documents are told apart by. Until the server has answered they are the usual four. */
export const useBusinessTypes = (): Option[] => businessTypeOptions(useLoad(fetchBusinessInfos).data);
