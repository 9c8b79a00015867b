import type { ReactElement } from 'react';
import { Text, type TextColor } from '#/components/text/Text';
import { fieldGroupsOf, type GoodsListKey } from '#/services/goods/goodsFields';
import { type FieldLine, type ListedGoods, layoutLines, WHOLESALE_RULES } from '#/services/goods/layoutLines';
import { useSession } from '#/services/session/session';
import { $t } from '#/services/text/intl';

/** A line with a label and optionally a value. Warnings are red. */
const drawLine = ({ field, label, value, error }: FieldLine, valueColor: TextColor = 'grey'): ReactElement =>
  value === undefined ? (
    <Text key={field} size="sm" color={error ? 'error' : 'grey'} numberOfLines={1}>
      {label}
    </Text>
  ) : (
    <Text key={field} size="sm" color="grey" numberOfLines={2}>
      {$t({ defaultMessage: '{label}：' }, { label })}
      <Text color={error ? 'error' : valueColor}>{value}</Text>
    </Text>
  );

function useLayoutOf(list: GoodsListKey) {
  const user = useSession((state) => state.user);
  const setting = useSession((state) => state.setting);
  const layout = useSession(({ preferences }) => preferences.goodsLayout[list]);
  return { user, setting, layout };
}

/** The facts about a product that the user has chosen for a list, one line each. */
export function useGoodsLayout(
  list: GoodsListKey,
  goods: ListedGoods,
  inventoryText?: string,
  hideTransferPrice?: boolean,
): ReactElement[] {
  const { layout, ...reader } = useLayoutOf(list);
  return layoutLines({ ...reader, list, goods, inventoryText, hideTransferPrice }, layout).map((line) =>
    drawLine(line),
  );
}

/** Returns the facts about a requisition's product, and apart from them the figures that are shown in dark. */
export function useRequestGoodsLayout(
  goods: ListedGoods,
  hideTransferPrice?: boolean,
): [ReactElement[], ReactElement[]] {
  const { layout, ...reader } = useLayoutOf('replenishment');
  const lines = layoutLines({ ...reader, list: 'replenishment', goods, hideTransferPrice }, layout);
  const { join } = fieldGroupsOf('replenishment', reader.user);
  const isJoined = ({ field }: FieldLine) => join.includes(field);
  return [
    lines.filter((line) => !isJoined(line)).map((line) => drawLine(line)),
    lines.filter(isJoined).map((line) => drawLine(line, 'dark')),
  ];
}

/** The facts about a product as a wholesale client may see them. @public */
export function useWholesaleGoodsLayout(list: GoodsListKey, goods: ListedGoods): ReactElement[] {
  const { layout, ...reader } = useLayoutOf(list);
  return layoutLines({ ...reader, list, goods }, layout, WHOLESALE_RULES).map((line) => drawLine(line));
}
