import type { ComponentProps } from 'react';
import { InputItem } from '#/components/input/InputItem';
import { ListItem } from '#/components/list/ListItem';
import { orNone } from '#/components/text/orNone';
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
  editable = true,
  ...field
}: Props<Line>) => {
  const title = $t({ defaultMessage: '备注' });
  // An input field would cut off a long remark.
  if (!editable) return <ListItem title={title} extra={orNone(line.itemMemo)} />;
  return (
    <InputItem
      title={title}
      value={line.itemMemo ?? ''}
      onChangeText={(itemMemo) => onChange({ ...line, itemMemo })}
      {...field}
    />
  );
};
