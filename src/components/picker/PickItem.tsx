import type { ListItemProps } from '#/components/list/ListItem';
import { PickerRow } from '#/components/picker/PickerItem';
import { usePicker } from '#/components/picker/usePicker';

interface Props<Picked> extends Pick<ListItemProps, 'title' | 'required'> {
  /** The name of the chosen record. */
  extra?: string;
  /** Shown without a choice; "请选择" unless given. */
  placeholder?: string;
  disabled?: boolean;
  /** Opens the picker, such as `() => pickSupplier({ branchNum })`. */
  pick: () => Promise<Picked | undefined>;
  onChange: (picked: Picked) => void;
}

/** A form row for a record that is chosen on a picker screen. */
export function PickItem<Picked>({ pick, onChange, extra, ...row }: Props<Picked>) {
  const choose = usePicker(pick, onChange);
  return <PickerRow {...row} extra={extra || undefined} onPress={() => void choose()} />;
}
