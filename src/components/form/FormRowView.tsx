import { memo } from 'react';
import { StyleSheet, View } from 'react-native';
import { rowText } from '#/components/form/formFacts';
import type { FormRow } from '#/components/form/formRows';
import { InputItem } from '#/components/input/InputItem';
import { NumberInputItem } from '#/components/input/NumberInputItem';
import { SwitchItem } from '#/components/input/SwitchItem';
import { ListItem } from '#/components/list/ListItem';
import { CameraScanner } from '#/components/media/CameraScanner';
import { DatePickerItem } from '#/components/picker/DatePickerItem';
import { PickerItem, PickerRow } from '#/components/picker/PickerItem';
import { Explained } from '#/components/text/Explained';
import type { FieldNumber } from '#/components/text/numberText';
import { NONE, orNone } from '#/components/text/orNone';
import { Text } from '#/components/text/Text';
import { font_color_dark, whitespace_lg, whitespace_sm } from '#/components/theme/themeTokens';
import { $t } from '#/services/text/intl';

interface Props {
  row: FormRow<object>;
  value: unknown;
  readOnly: boolean;
  /** The callbacks get the id of the row, so that they stay the same while the record changes. */
  id: string;
  set: (id: string, value: unknown) => void;
  finish: (id: string) => void;
  open: (id: string) => Promise<void>;
}

/** One row of a form. */
export const FormRowView = memo(function FormRowView(props: Props) {
  const { error } = props.row;
  return (
    <>
      <RowField {...props} />
      {error ? (
        <View role="alert" style={styles.error}>
          <Text size="h4" color="error">
            {error}
          </Text>
        </View>
      ) : null}
    </>
  );
}, isUnchanged);

/** Ignores functions, as they are looked up when they are called. */
const looks = ({ row, value, readOnly }: Props): string => JSON.stringify([row, value ?? null, readOnly]);
function isUnchanged(before: Props, after: Props): boolean {
  return looks(before) === looks(after);
}

function RowField({ row, value, readOnly, id, set, finish, open }: Props) {
  const { title: name, required, locked = false, help } = row;
  const title = help ? <Explained title={name} help={help} /> : name;
  const head = { title, required };
  const change = (next: unknown) => set(id, next);
  if (readOnly && row.type !== 'link') return <ListItem title={title} extra={orNone(rowText(row, value))} />;

  switch (row.type) {
    case 'text':
      return (
        <InputItem
          {...head}
          aria-label={name}
          editable={!locked}
          value={(value as string) ?? ''}
          placeholder={row.placeholder}
          maxLength={row.maxLength}
          keyboardType={row.keyboard}
          autoFocus={row.autoFocus}
          selectTextOnFocus={row.selectsOnFocus}
          secureTextEntry={!!row.masked}
          // The device must not store another user's password, least of all as this user's.
          autoComplete={row.masked === 'foreign' ? 'off' : row.masked && `${row.masked}-password`}
          {...((row.masked || row.asTyped) && { autoCapitalize: 'none', autoCorrect: false })}
          isCode={row.scan}
          onChangeText={change}
          onBlur={() => finish(id)}
          extra={row.scan && !locked ? <ScanButton onScan={change} onDone={() => finish(id)} /> : undefined}
        />
      );
    case 'number':
      return (
        <NumberInputItem
          {...head}
          aria-label={name}
          autoFocus={row.autoFocus}
          // Typing 5 over a 0 must not give 50.
          selectTextOnFocus
          editable={!locked}
          value={value as FieldNumber}
          placeholder={row.placeholder}
          precision={row.precision}
          extra={row.unit}
          enableNegative={!!row.signed}
          nullable
          onChangeText={change}
          onBlur={() => finish(id)}
        />
      );
    case 'switch':
      return <SwitchItem title={title} aria-label={name} value={!!value} disabled={locked} onValueChange={change} />;
    case 'options':
      return (
        <PickerItem
          {...head}
          data={row.options}
          value={value as string | number}
          extra={row.placeholder}
          disabled={locked}
          onChange={change}
        />
      );
    case 'date':
      return (
        <DatePickerItem
          {...head}
          mode={row.mode ?? 'date'}
          format={row.format}
          minDate={row.minDate}
          maxDate={row.maxDate}
          value={value as string}
          disabled={locked}
          onChange={change}
          {...(row.clearable && { dismissText: $t({ defaultMessage: '清空' }), onDismiss: () => change('') })}
        />
      );
    case 'choice':
      return (
        <PickerRow
          {...head}
          extra={row.text || undefined}
          placeholder={row.placeholder}
          disabled={locked}
          onPress={() => void open(id)}
        />
      );
    case 'link':
      return (
        <PickerRow
          {...head}
          extra={row.text || undefined}
          placeholder={row.placeholder && readOnly ? NONE : (row.placeholder ?? '')}
          disabled={locked}
          onPress={() => void open(id)}
        />
      );
  }
}

const ScanButton = ({ onScan, onDone }: { onScan: (code: string) => void; onDone: () => void }) => (
  <CameraScanner
    color={font_color_dark}
    style={styles.scan}
    onScanSuccess={(code) => {
      onScan(code);
      onDone();
    }}
  />
);

const styles = StyleSheet.create({
  error: { backgroundColor: '#fff', paddingHorizontal: whitespace_lg, paddingVertical: whitespace_sm },
  // Aligns the scan button with the end of the other rows.
  scan: { paddingRight: 0 },
});
