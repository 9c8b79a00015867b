import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { SwitchItem } from '#/components/input/SwitchItem';
import { ModalRender } from '#/components/overlay/ModalRender';
import { PickerRow } from '#/components/picker/PickerItem';
import { $t } from '#/services/text/intl';
import { pickProductGroups } from '#/trade/mall/goods/groupChoice';
import type { ZorvaneProductGroup } from '#/trade/mall/goods/zorvaneProduct';

/** How new goods of the library are grouped. */
export interface GroupSetting {
  /** Adds them to the groups below. */
  enable: boolean;
  groups: ZorvaneProductGroup[];
  /** Turns the categories of the back office into groups of the mall. */
  sync_category_group: boolean;
}

interface Props {
  /** The initial setting. */
  value: GroupSetting;
  onClose: () => void;
  onConfirm: (setting: GroupSetting) => void;
}

/** Asks how new goods are grouped. The dialog is hidden while groups are chosen. */
export function GroupModal({ value, onClose, onConfirm }: Props) {
  const [setting, setSetting] = useState(value);
  const [isAside, setAside] = useState(false);
  const change = (changes: Partial<GroupSetting>) => setSetting((held) => ({ ...held, ...changes }));
  const choose = async () => {
    setAside(true);
    const chosen = await pickProductGroups(setting.groups.map(({ id }) => id));
    if (!chosen) return onClose();
    change({ groups: chosen.map(({ value, label }) => ({ id: value, name: label })) });
    setAside(false);
  };
  if (isAside) return null;
  return (
    <ModalRender
      title={$t({ defaultMessage: '设置分组' })}
      visible
      onClose={onClose}
      actions={[
        { text: $t({ defaultMessage: '取消' }) },
        { text: $t({ defaultMessage: '确定' }), onPress: () => onConfirm(setting) },
      ]}
      content={
        <View style={styles.rows}>
          <SwitchItem
            title={$t({ defaultMessage: '同步ERP商品到线上分组' })}
            value={setting.enable}
            onValueChange={(enable) => change({ enable })}
          />
          <PickerRow
            title={$t({ defaultMessage: '线上分组' })}
            extra={setting.groups.map(({ name }) => name).join(',') || undefined}
            placeholder={$t({ defaultMessage: '请选择分组' })}
            onPress={() => void choose()}
          />
          <SwitchItem
            title={$t({ defaultMessage: '同步ERP商品分组到线上' })}
            value={setting.sync_category_group}
            onValueChange={(sync_category_group) => change({ sync_category_group })}
          />
        </View>
      }
    />
  );
}

const styles = StyleSheet.create({ rows: { alignSelf: 'stretch' } });
