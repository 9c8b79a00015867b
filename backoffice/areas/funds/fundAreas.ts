import type { Area } from '../../area';
import { rechargeOrders } from './accountRecharges';
import { advanceReceipts } from './advanceReceipts';
import { bills } from './bills';
import { accountBanks, cashTransfers } from './cashTransfers';
import { currentAccount } from './currentAccount';
import { fundAccountAreas } from './fundAccounts';
import { fundFlows } from './fundFlows';
import { fundUsers } from './fundUsers';
import { payLogArea } from './payLogs';
import { payments } from './paymentOrders';
import { settlement } from './settlement';
import { supplierLedger } from './supplierLedger';

/** Money of shops, clients and suppliers: the fund server, and the accounts of the company itself. */
export const fundAreas: Area[] = [
  fundUsers,
  ...fundAccountAreas,
  ...fundFlows,
  rechargeOrders,
  ...payments,
  payLogArea,
  ...currentAccount,
  settlement,
  accountBanks,
  cashTransfers,
  ...advanceReceipts,
  supplierLedger,
  bills,
];
