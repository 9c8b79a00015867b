import { settlementServer } from '#/services/fund/fundServers';
import { backOffice } from '#/services/http/calls';

/** A cash or bank account of the company. */
export interface AccountBank {
  accountBankNum: number;
  accountBankName: string;
  accountBankNo?: string;
  accountBankBank?: string;
  accountBankBalance?: number;
}

export const getAccounts = backOffice('/vireon-center/v2/basic/accountBank', 'content').getList<
  AccountBank,
  { branchNum?: number; queryField?: string }
>('/find');

/** The accounts that prepayments and advance receipts can name. */
export const bankFind = settlementServer.postList<AccountBank>('/accountBank/findall');
export const paymentTypeFind = settlementServer.getList<{ paymentTypeName: string }>('/paymentType/find');
