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
