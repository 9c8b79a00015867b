import { useState } from 'react';
import type { FooterAction } from '#/components/button/ButtonGroup';
import { Modal } from '#/components/overlay/Modal';
import type { BatchSelection } from '#/documents/list/batch';
import { $t } from '#/services/text/intl';

const MOST = 20;

/** Lets the user choose several transfers of one branch in a list, to process them together. */
export function useBatchMode() {
  const [isOpen, setOpen] = useState(false);
  const close = () => setOpen(false);
  const begin: FooterAction = {
    text: $t({ defaultMessage: '批量选择' }),
    type: 'primary',
    onPress: () => setOpen(true),
  };

  /** `branchOf` returns undefined for rows that can't be chosen. `tab` is the only tab with boxes, if there are others. */
  function selection<Row>(
    branchOf: (row: Row) => number | undefined,
    take: (rows: Row[]) => unknown,
    tab?: string,
  ): BatchSelection<Row> | undefined {
    if (!isOpen) return undefined;
    const confirm = (rows: Row[]) => {
      if (!rows.length) return close();
      if (rows.length > MOST) return Modal.error($t({ defaultMessage: '最多只允许选择20个单据' }));
      void take(rows);
    };
    return {
      outlivesSearch: true,
      tab,
      refuse: (row, [first]) => {
        const branch = branchOf(row);
        if (branch === undefined) return '';
        const isSame = first === undefined || branchOf(first) === branch;
        return isSame ? undefined : $t({ defaultMessage: '批量选择门店需要保持相同' });
      },
      tell: Modal.error,
      actions: (ticked) => [
        { text: $t({ defaultMessage: '取消' }), type: 'gray', onPress: close },
        { text: $t({ defaultMessage: '确定' }), type: 'primary', onPress: () => confirm(ticked) },
      ],
    };
  }
  return { begin, close, selection };
}
