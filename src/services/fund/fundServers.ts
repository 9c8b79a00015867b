import { backOffice } from '#/services/http/calls';

/** Payment orders, fund accounts, the current account with the head office, and the ledgers of suppliers. */
export const fundServer = backOffice('/fund-server/quorix.fund.', 'result');

/** Money paid and received outside of orders, in the company's own books. */
export const settlementServer = backOffice('/vireon-center/v2/settlement', 'data');
