import { type ReactNode, useRef, useState } from 'react';
import { ScrollView, View } from 'react-native';
import { ActionFooter } from '#/components/button/ActionFooter';
import { ConfirmFooter } from '#/components/button/ConfirmFooter';
import { useKeepChanges } from '#/components/hooks/useKeepChanges';
import { Form } from '#/components/input/Form';
import { NumberInputItem } from '#/components/input/NumberInputItem';
import { List } from '#/components/list/List';
import { ListItem } from '#/components/list/ListItem';
import { Modal } from '#/components/overlay/Modal';
import { Text } from '#/components/text/Text';
import { isSameEntry } from '#/services/documents/sameEntry';
import { $t } from '#/services/text/intl';

export interface NumberField {
  title: string;
  value?: number;
  onChange: (value: number) => void;
  /** Removes a number that was typed and deleted, for fields that may have none. */
  onClear?: () => void;
  /** Called when the field loses focus, which may be after the line is confirmed. */
  onBlur?: () => void;
  /** The unit behind the number. */
  extra?: ReactNode;
  precision?: number;
  editable?: boolean;
  /** The line can't be confirmed while the field is empty. For most quantities an empty field means 0. */
  required?: boolean;
  /** Negative numbers are refused. */
  unsigned?: boolean;
  /** Hides a number that the user may not see. */
  hidden?: boolean;
  /** False keeps the keyboard closed until the first field is pressed, as it would hide what matters more. */
  autoFocus?: boolean;
  /** Stands below the title, such as what follows from the number. */
  note?: string;
}

/** Price fields need a number that isn't below 0. */
export const AS_PRICE = { precision: 4, required: true, unsigned: true } as const;

interface Props {
  /** The goods that the line is about. */
  head: ReactNode;
  fields: readonly (NumberField | false | undefined)[];
  /** All that the editor can change: the line, and what the screen holds beside it, such as photos. */
  entered: unknown;
  /** Further rows: unit, lot, remark, pictures. */
  children?: ReactNode;
  /**
   * Stores the line and leaves the screen, unless the line is refused. May return a promise. Left out for lines that
   * can't be changed.
   */
  onConfirm?: () => unknown;
  /** Shown beside the button, such as one that adds up weights. Lines that can't be changed show only this. */
  beside?: ReactNode;
}

const Noted = ({ title, note }: Required<Pick<NumberField, 'title' | 'note'>>) => (
  <View>
    <Text size="h3" color="dark">
      {title}
    </Text>
    <Text size="sm" color="grey">
      {note}
    </Text>
  </View>
);

interface RowProps extends NumberField {
  onEmptied: () => void;
}

const FieldRow = ({
  title,
  value,
  onChange,
  onEmptied,
  onBlur,
  extra,
  precision = 3,
  editable = true,
  required = false,
  unsigned = false,
  hidden = false,
  autoFocus,
  note,
}: RowProps) =>
  hidden ? (
    <ListItem title={title} extra="***" />
  ) : (
    <NumberInputItem
      // A 5 typed into a 0 must not make 50.
      selectTextOnFocus
      autoFocus={autoFocus}
      aria-label={title}
      title={note ? <Noted title={title} note={note} /> : title}
      value={value}
      nullable={required}
      enableNegative={!unsigned}
      onChangeText={(typed: number | null) => (typed === null ? onEmptied() : onChange(typed))}
      onBlur={onBlur}
      precision={precision}
      editable={editable}
      extra={extra}
    />
  );

/**
 * Edits one line of a document, which changes only when the line is confirmed. Leaving with other values asks first, as
 * many users take the back button for "确定".
 */
export function LineEditor({ head, fields, entered, children, onConfirm, beside }: Props) {
  const [opened] = useState(entered);
  /** The values that emptied fields had, by title. A new value, also one by another field, fills the field again. */
  const [emptied, setEmptied] = useState<Record<string, number | undefined>>({});
  const isEmptied = ({ title, value }: NumberField) => title in emptied && emptied[title] === value;
  const emptyField = fields.find((field) => field && !field.hidden && isEmptied(field));
  /** The number that was typed last, and the value of its field before the first digit. */
  const last = useRef<{ title: string; typed: number; before?: number }>(undefined);
  const valueBefore = ({ title, value }: NumberField) =>
    last.current?.title === title && last.current.typed === value ? last.current.before : value;
  /** Restores the value. Otherwise the digit deleted last would stay as the price, and set that of another unit. */
  const empty = (field: NumberField) => {
    const before = valueBefore(field);
    if (before === undefined && field.onClear) return field.onClear();
    const value = before ?? field.value;
    if (value !== undefined && value !== field.value) field.onChange(value);
    setEmptied((held) => ({ ...held, [field.title]: value }));
  };
  const isConfirmed = useRef(false);
  useKeepChanges(!!onConfirm && (!!emptyField || !isSameEntry(entered, opened)), () => !isConfirmed.current);
  const confirm =
    onConfirm &&
    (async () => {
      if (emptyField) return Modal.error($t({ defaultMessage: '请输入{name}' }, { name: emptyField.title }));
      isConfirmed.current = true;
      await onConfirm();
      // The line was refused, so leaving the screen asks again.
      isConfirmed.current = false;
    });
  return (
    <Form>
      <ScrollView keyboardShouldPersistTaps="handled">
        {head}
        <List>
          {fields.map(
            (field, index) =>
              field && (
                <FieldRow
                  key={field.title}
                  {...field}
                  autoFocus={index === 0 && field.editable !== false && field.autoFocus !== false}
                  value={isEmptied(field) ? undefined : field.value}
                  onChange={(typed) => {
                    last.current = { title: field.title, typed, before: valueBefore(field) };
                    setEmptied(({ [field.title]: _, ...others }) => others);
                    field.onChange(typed);
                  }}
                  onEmptied={() => empty(field)}
                />
              ),
          )}
          {children}
        </List>
      </ScrollView>
      {confirm && !beside && <ConfirmFooter onPress={() => void confirm()} />}
      {beside && (
        <ActionFooter
          left={beside}
          actions={[
            confirm && { text: $t({ defaultMessage: '确定' }), type: 'primary', onPress: () => void confirm() },
          ]}
        />
      )}
    </Form>
  );
}
