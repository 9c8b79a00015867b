import { type Key, type ReactNode, useState } from 'react';
import { StyleSheet } from 'react-native';
import { ButtonGroup } from '#/components/button/ButtonGroup';
import { List } from '#/components/list/List';
import { ListItem } from '#/components/list/ListItem';
import { addOverlay, removeOverlay } from '#/components/overlay/overlayHost';
import { Popup } from '#/components/overlay/Popup';
import { Text } from '#/components/text/Text';
import { whitespace, whitespace_lg } from '#/components/theme/themeTokens';
import { $t } from '#/services/text/intl';

interface Config<Option> {
  title?: string;
  /** What the options belong to, such as a product. */
  subject?: string;
  options: readonly Option[];
  /** Returns the content of an option's row. */
  renderItem: (option: Option) => ReactNode;
  keyExtractor: (option: Option) => Key;
}

interface Props<Option> extends Config<Option> {
  /** Called once, with the chosen option or with undefined when the sheet is dismissed. */
  onPress: (option?: Option) => void;
  onClosed: () => void;
}

function Sheet<Option>({ title, subject, options, renderItem, keyExtractor, onPress, onClosed }: Props<Option>) {
  const [visible, setVisible] = useState(true);
  const answer = (option?: Option) => {
    if (!visible) return;
    setVisible(false);
    onPress(option);
  };
  return (
    <Popup
      title={title}
      visible={visible}
      onClose={() => answer()}
      onAnimationEnd={(opened) => opened || onClosed()}
      footer={
        <ButtonGroup actions={[{ text: $t({ defaultMessage: '取消' }), type: 'primary', onPress: () => answer() }]} />
      }
    >
      {!!subject && (
        <Text color="grey" style={styles.subject}>
          {subject}
        </Text>
      )}
      <List>
        {options.map((option) => (
          <ListItem
            key={keyExtractor(option)}
            title={renderItem(option)}
            styles={{ title: styles.option }}
            onPress={() => answer(option)}
          />
        ))}
      </List>
    </Popup>
  );
}

/** Offers a list of options at the foot of the screen. */
function show<Option>(config: Config<Option>, onPress: (option?: Option) => void): void {
  const sheet = <Sheet {...config} onPress={onPress} onClosed={() => removeOverlay(key)} />;
  const key = addOverlay(sheet, () => onPress());
}

export const ActionSheet = { show };

// Long names wrap.
const styles = StyleSheet.create({
  option: { flex: 1 },
  subject: { marginHorizontal: whitespace_lg, marginTop: whitespace },
});
