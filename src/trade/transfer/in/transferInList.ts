import type { Fact } from '#/documents/DocumentRow';
import { hasFeature } from '#/services/session/features';
import { $t } from '#/services/text/intl';
import type { TransferInOrder, TransferInOrderQuery } from '#/trade/transfer/in/chainTransferService';

/** Searches by the number of a transfer-in or transfer-out order, or else by part of the sending branch's name. */
export const transferInSearch = (text: string): TransferInOrderQuery => {
  if (/MI\d{3}/.test(text)) return { orderFid: text };
  return /MO\d{3}/.test(text) ? { refOrderFid: text } : { outBranchName: text };
};

export const showsPackedPieces = (): boolean => hasFeature('warehouseOrder');

/** The numbers of packed cases and boxes, if the account set shows them. */
export const packedPieces = ({ wholeQty, boxQty, totalItemQty }: TransferInOrder): Fact | false =>
  showsPackedPieces() &&
  totalItemQty !== undefined && [
    $t({ defaultMessage: '整箱件数：' }),
    $t(
      { defaultMessage: '{whole}，打包件数：{packed}，合计件数：{total};' },
      { whole: wholeQty ?? 0, packed: boxQty ?? 0, total: totalItemQty },
    ),
  ];
