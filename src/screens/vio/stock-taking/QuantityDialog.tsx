import { StyleSheet, View } from 'react-native';
import { dialogField } from '#/components/input/ModalInputMixin';
import { NumberInput } from '#/components/input/NumberInput';
import { PreferenceSwitch } from '#/components/input/PreferenceSwitch';
import { edit, Modal } from '#/components/overlay/Modal';
import { Text } from '#/components/text/Text';
import { whitespace } from '#/components/theme/themeTokens';
import { $t } from '#/services/text/intl';
import { countedText, useCountEntry } from '#/trade/stock/count/CountFields';
import { type Counted, hasOwnWeight } from '#/trade/stock/count/countedQuantity';
import type { StockTakingLine } from '#/trade/stock/count/stockTaking';

interface FieldProps {
  title: string;
  value?: number;
  autoFocus?: boolean;
  onFocus: () => void;
  onChange: (quantity: number | null) => void;
  onSubmit: () => void;
}

const Field = ({ title, value, autoFocus, onFocus, onChange, onSubmit }: FieldProps) => (
  <View style={styles.row}>
    <Text size="h3" color="dark">
      {title}
    </Text>
    <NumberInput
      nullable
      selectTextOnFocus
      enableNegative={false}
      precision={3}
      aria-label={title}
      autoFocus={autoFocus}
      value={value}
      onFocus={onFocus}
      onChangeText={onChange}
      onSubmitEditing={onSubmit}
      returnKeyType="done"
      style={styles.field}
    />
  </View>
);

interface Props {
  line: StockTakingLine;
  /** The quantity on a scanned label. */
  start?: Counted;
  onCount: (counted: Counted) => void;
  onClose: () => void;
}

/** Asks for the quantity of the goods. An empty entry doesn't count. */
export function QuantityDialog({ line, start, onCount, onClose }: Props) {
  const count = useCountEntry(hasOwnWeight, start);
  const { entry } = count;
  const submit = () => {
    if (!count.isTaken()) return;
    onClose();
    if (entry) onCount(entry);
  };
  return (
    <Modal
      visible
      title={$t({ defaultMessage: '输入数量' })}
      avatar={edit}
      onClose={onClose}
      actions={[
        { text: $t({ defaultMessage: '取消' }) },
        {
          text: $t({ defaultMessage: '确定' }),
          beforeClose: count.isTaken,
          onPress: () => entry && onCount(entry),
        },
      ]}
      content={
        <View style={styles.content}>
          <Text size="h3" color="grey">
            {$t({ defaultMessage: '已盘数量：{quantity}' }, { quantity: countedText(line, line) })}
          </Text>
          <Field
            autoFocus
            title={$t({ defaultMessage: '盘点数量：' })}
            value={entry?.itemUseQty}
            onFocus={count.onFocus}
            onChange={count.typeInto('itemUseQty', line)}
            onSubmit={submit}
          />
          <Field
            title={$t({ defaultMessage: '基本数量：' })}
            value={entry?.itemQty}
            onFocus={count.onFocus}
            onChange={count.typeInto('itemQty', line)}
            onSubmit={submit}
          />
          <PreferenceSwitch name="stockTakingAdd" title={$t({ defaultMessage: '是否累加' })} />
        </View>
      }
    />
  );
}

const styles = StyleSheet.create({
  content: { alignSelf: 'stretch', gap: whitespace },
  row: { flexDirection: 'row', alignItems: 'center', gap: whitespace },
  field: { ...dialogField, flex: 1, minWidth: 0 },
});
