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
  /** Typing has ended. It may not have when the line is confirmed. */
  onBlur?: () => void;
  /** The unit behind the number. */
  extra?: ReactNode;
  precision?: number;
  editable?: boolean;
  /** An emptied field isn't 0, as it is for most quantities: the line can't be confirmed without a number. */
  required?: boolean;
  /** Negative numbers are refused. */
  unsigned?: boolean;
  /** Stands in place of a number that the user may not see. */
  hidden?: boolean;
  /** Typing begins here. */
  autoFocus?: boolean;
  /** Stands below the title, such as what follows from the number. */
  note?: string;
}

/** How a price is typed: it is there, and not below 0. */
export const AS_PRICE = { precision: 4, required: true, unsigned: true } as const;

interface Props {
  /** The goods that the line is about. */
  head: ReactNode;
  fields: readonly (NumberField | false | undefined)[];
  /** All that can be entered: the line, and what the screen holds beside it, such as photos. */
  entered: unknown;
  /** Further rows: unit, lot, remark, pictures. */
  children?: ReactNode;
  /**
   * Leaves the screen, unless something stands against it. Whoever has to wait before that answers a promise. Left out
   * where the line is only looked at.
   */
  onConfirm?: () => unknown;
  /** Stands beside the button, such as the one that adds up weights, and alone where the line is only looked at. */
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
 * One line of a document in full. Nothing counts until it is confirmed: whoever leaves with something else entered is asked,
 * as many take the way back for the end of their entry.
 */
export function LineEditor({ head, fields, entered, children, onConfirm, beside }: Props) {
  const [opened] = useState(entered);
  /** The values that emptied fields had. A field is full again when its value changes, which another field may do, too. */
  const [emptied, setEmptied] = useState<Record<string, number | undefined>>({});
  const isEmptied = ({ title, value }: NumberField) => title in emptied && emptied[title] === value;
  const emptyField = fields.find((field) => field && !field.hidden && isEmptied(field));
  const isConfirmed = useRef(false);
  useKeepChanges(!!onConfirm && (!!emptyField || !isSameEntry(entered, opened)), () => !isConfirmed.current);
  const confirm =
    onConfirm &&
    (async () => {
      if (emptyField) return Modal.error($t({ defaultMessage: '请输入{name}' }, { name: emptyField.title }));
      isConfirmed.current = true;
      await onConfirm();
      // What was refused is still to be kept.
      isConfirmed.current = false;
    });
  return (
    <Form>
      <ScrollView keyboardShouldPersistTaps="handled">
        {head}
        <List>
          {fields.map(
            (field) =>
              field && (
                <FieldRow
                  key={field.title}
                  {...field}
                  value={isEmptied(field) ? undefined : field.value}
                  onChange={(typed) => {
                    setEmptied(({ [field.title]: _, ...others }) => others);
                    field.onChange(typed);
                  }}
                  onEmptied={() => setEmptied((held) => ({ ...held, [field.title]: field.value }))}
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
