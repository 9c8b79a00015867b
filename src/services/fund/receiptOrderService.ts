import { backOffice } from '#/services/http/calls';

const fund = backOffice('/fund-server/quorix.fund.', 'result');

export interface FundSettlementType {
  id: number;
  name?: string;
  category: 'CHANNEL' | 'BANK' | 'CASH' | (string & {});
}

export const fetchSettlementTypes = fund.getList<FundSettlementType>('settlementtype.findlist');
