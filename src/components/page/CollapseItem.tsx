import { type ReactNode, useState } from 'react';
import { type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native';
import { ListItem, type ListItemProps } from '#/components/list/ListItem';
import { asText } from '#/components/text/asText';
import { Icon } from '#/components/text/Icon';
import { font_color_grey, font_size, whitespace_lg, whitespace_xs } from '#/components/theme/themeTokens';

interface Props extends Omit<ListItemProps, 'onPress' | 'arrow' | 'children'> {
  defaultActive?: boolean;
  /** Called with true after the block has opened, and with false after it has closed. */
  onPress?: (open: boolean) => void;
  /** The style of the block. */
  wrapperStyle?: StyleProp<ViewStyle>;
  /** The rows of the block. */
  children?: ReactNode;
}

/** A row that opens and closes a block of further rows. For a tree, whose rows can be chosen too, see `TreeCollapseItem`. */
export function CollapseItem({ defaultActive = false, extra, onPress, wrapperStyle, children, ...rest }: Props) {
  const [open, setOpen] = useState(defaultActive);
  const toggle = () => {
    setOpen(!open);
    onPress?.(!open);
  };
  return (
    <>
      <ListItem
        {...rest}
        aria-expanded={open}
        onPress={toggle}
        extra={
          <View style={styles.extra}>
            {asText(extra, { size: 'h3', color: 'grey', style: styles.text })}
            <Icon name={open ? 'arrow-up' : 'arrow-down'} size={font_size} color={font_color_grey} />
          </View>
        }
      />
      {open && <View style={[styles.block, wrapperStyle]}>{children}</View>}
    </>
  );
}

const styles = StyleSheet.create({
  extra: { flexDirection: 'row', alignItems: 'center', gap: whitespace_xs },
  text: { flexShrink: 1, textAlign: 'right' },
  block: { paddingLeft: whitespace_lg, backgroundColor: '#fff' },
});
