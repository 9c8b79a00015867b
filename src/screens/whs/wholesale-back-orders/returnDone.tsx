import type { ComponentProps } from 'react';
import { showResult } from '#/documents/resultPage';
import { $t } from '#/services/text/intl';
import { PrintReturn } from '#/trade/wholesale/return/PrintReturn';

interface Done extends ComponentProps<typeof PrintReturn> {
  title?: string;
  message?: string;
}

/** Something was done with a saved return; the way on leads back to the list. */
export const showWholesaleReturnDone = ({ title = $t({ defaultMessage: '操作成功' }), message, order }: Done): void =>
  showResult({
    title,
    message,
    replaces: true,
    again: {
      text: $t({ defaultMessage: '继续退货' }),
      route: 'whs/wholesale-back-orders/orders',
    },
    aside: <PrintReturn order={order} />,
  });
