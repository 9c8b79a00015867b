import type { FundPage, FundQueryForm } from '#/services/fund/fundQuery';
import { backOffice } from '#/services/http/calls';

const fund = backOffice('/fund-server/quorix.fund.', 'result');

export interface FundSettlementUnit {
  id: number | string;
  name: string;
  /** The settlement group it belongs to. */
  group_id: number | string;
  out_id?: string;
}

export const getSettlementUnit = fund.post<FundSettlementUnit[], FundQueryForm>('settlementunit.findall', {
  read: ({ content }: FundPage<FundSettlementUnit>) => content,
});
