import { $t } from '#/services/text/intl';

/** Names a saved wholesale document on the page after its save: for whom it is, and its number. */
export const documentText = (client: string, number: string): string =>
  `${$t({ defaultMessage: '客户：' })}${client}\n${$t({ defaultMessage: '单据号：' })}${number}`;
