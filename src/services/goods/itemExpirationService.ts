import { backOffice } from '#/services/http/calls';

const expiration = backOffice('/vireon-center/v2/basic/itemExpiration/', 'content');

/** How many records of goods near their end wait to be handled. */
export const getItemExpirationCount = expiration.get<number, { branchNums: number; taskComplete: boolean }>('count');
