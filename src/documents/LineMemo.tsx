import type { ComponentProps } from 'react';
import { InputItem } from '#/components/input/InputItem';
import type { OrderLine } from '#/services/goods/records';
import { $t } from '#/services/text/intl';

interface Props<Line> extends Pick<ComponentProps<typeof InputItem>, 'maxLength' | 'placeholder' | 'editable'> {
  line: Line;
  onChange: (line: Line) => void;
}

/** The remark of a line, as its editor takes it. */
export const LineMemo = <Line extends Pick<OrderLine, 'itemMemo'>>({
  line,
  onChange,
  placeholder,
  editable = true,
  ...field
}: Props<Line>) => (
  <InputItem
    title={$t({ defaultMessage: '备注' })}
    value={line.itemMemo ?? ''}
    onChangeText={(itemMemo) => onChange({ ...line, itemMemo })}
    editable={editable}
    // Nobody is asked for what can't be typed.
    placeholder={editable ? placeholder : undefined}
    {...field}
  />
);
