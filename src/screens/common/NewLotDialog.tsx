import dayjs from 'dayjs';
import { useRef, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { TextField } from '#/components/input/TextField';
import { ListItem } from '#/components/list/ListItem';
import { edit, Modal } from '#/components/overlay/Modal';
import type { ModalHandle } from '#/components/overlay/ModalRender';
import { DatePickerItem } from '#/components/picker/DatePickerItem';
import { font_color_dark, font_size_h3 } from '#/components/theme/themeTokens';
import { $t } from '#/services/text/intl';

interface Lot {
  lotNumber: string;
  /** "YYYY-MM-DD HH:mm:ss" */
  lotProducingDate: string;
}

interface Props {
  /** The proposed lot. */
  lot: Lot;
  onConfirm: (lot: Lot) => void;
  onClosed: () => void;
}

/** Asks for the number and the production date of a new lot. */
export function NewLotDialog({ lot, onConfirm, onClosed }: Props) {
  const dialog = useRef<ModalHandle>(null);
  const [lotNumber, setLotNumber] = useState(lot.lotNumber);
  const [lotProducingDate, setProducingDate] = useState(lot.lotProducingDate);
  const confirm = () => onConfirm({ lotNumber, lotProducingDate });

  return (
    <Modal
      ref={dialog}
      avatar={edit}
      title={$t({ defaultMessage: '批次信息' })}
      onAnimationEnd={(isOpen) => isOpen || onClosed()}
      actions={[{ text: $t({ defaultMessage: '取消' }) }, { text: $t({ defaultMessage: '确定' }), onPress: confirm }]}
      content={
        <View style={styles.rows}>
          <ListItem title={$t({ defaultMessage: '批次号：' })}>
            <TextField
              aria-label={$t({ defaultMessage: '批次号' })}
              value={lotNumber}
              onChangeText={setLotNumber}
              autoFocus
              selectTextOnFocus
              returnKeyType="done"
              onSubmitEditing={() => {
                dialog.current?.close();
                confirm();
              }}
              style={styles.input}
            />
          </ListItem>
          <DatePickerItem
            title={$t({ defaultMessage: '生产日期：' })}
            mode="date"
            format="YYYY-MM-DD HH:mm:ss"
            value={lotProducingDate}
            maxDate={dayjs().endOf('day')}
            onChange={setProducingDate}
          />
        </View>
      }
    />
  );
}

const styles = StyleSheet.create({
  rows: { alignSelf: 'stretch' },
  input: { padding: 0, textAlign: 'right', fontSize: font_size_h3, color: font_color_dark, outlineWidth: 0 },
});
