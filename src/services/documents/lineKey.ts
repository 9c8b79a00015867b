import type { OrderLine } from '#/services/goods/records';

type Identity = Pick<OrderLine, 'itemNum' | 'itemLotNumber' | 'itemGradeNum'>;

/** Equal for lines of the same goods, lot and grade. A missing field equals one that is null. */
export const lineKey = ({ itemNum, itemLotNumber, itemGradeNum }: Identity): string =>
  `${itemNum},${itemLotNumber || ''},${itemGradeNum || ''}`;

/** Equal for lines of the same goods, lot, grade and unit. For documents in which another unit makes another line. */
export const keyWithUnit = (line: Identity & Pick<OrderLine, 'itemUseUnit'>): string =>
  `${lineKey(line)},${line.itemUseUnit}`;

/** Adjustments only distinguish units within a lot. */
export const adjustmentKey = ({ itemNum, itemLotNumber, itemUseUnit, itemGradeNum }: OrderLine): string =>
  `${itemNum},${itemLotNumber ? itemLotNumber + itemUseUnit : ''}${itemGradeNum ? `,${itemGradeNum}` : ''}`;

/** A stock count knows goods by their code as well: grades have codes of their own. */
export const countedKey = ({
  itemNum,
  itemCode,
  itemLotNumber,
}: Pick<OrderLine, 'itemNum' | 'itemCode' | 'itemLotNumber'>): string =>
  `${itemNum},${itemCode},${itemLotNumber || ''}`;
