import { $t } from '#/services/text/intl';

/** The work in an unfinished document that its user would miss. */
export interface Work {
  /** The name of the document, such as "采购订单". */
  name: string;
  /** The number of the existing document that it is about, such as the order whose goods are received. */
  about?: string;
  /** Facts that distinguish the document from others of its kind: labels that end with "：", and their values. */
  facts?: readonly (readonly [label: string, value: string | undefined])[];
  /** The number of filled lines. */
  lines?: number;
  memo?: string | null;
  /** A short text about other typed data. */
  more?: string;
  pictures?: readonly { deleted?: boolean }[];
}

const picturesIn = ({ pictures = [] }: Work): number => pictures.filter(({ deleted }) => !deleted).length;

/** Whether the document holds any work. A typed remark and pictures count like lines. */
export const holdsWork = (work: Work): boolean =>
  !!work.lines || !!work.more || !!work.memo?.trim() || picturesIn(work) > 0;

/** Returns a text such as "采购订单（12种商品、备注、2张照片）" or "收货单 PO2612230001（3种商品）". */
export function describeWork(work: Work): string {
  const { lines, more, memo } = work;
  const name = work.about ? `${work.name} ${work.about}` : work.name;
  const pictures = picturesIn(work);
  const contents = [
    lines && $t({ defaultMessage: '{lines}种商品' }, { lines }),
    more,
    memo?.trim() && $t({ defaultMessage: '备注' }),
    pictures && $t({ defaultMessage: '{pictures}张照片' }, { pictures }),
  ];
  return $t(
    { defaultMessage: '{name}（{contents}）' },
    { name, contents: contents.filter(Boolean).join($t({ defaultMessage: '、' })) },
  );
}
