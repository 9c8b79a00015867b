import { Children, type ReactNode, useState } from 'react';
import { Pressable, StyleSheet, View } from 'react-native';
import { ListItem, type ListItemProps } from '#/components/list/ListItem';
import { Icon } from '#/components/text/Icon';
import { Text } from '#/components/text/Text';
import { scaleSize } from '#/components/theme/sizeScale';
import {
  font_color_grey,
  font_size,
  whitespace_lg,
  whitespace_sm,
  whitespace_xs,
} from '#/components/theme/themeTokens';

interface TitleProps {
  /** Whether the rows below are shown. */
  isOpen: boolean;
  /** Opens and closes the rows below. Absent where there are none. */
  onPress?: () => void;
  children: string;
}

/** The title of a row in a tree, which opens and closes the rows below it. All titles stand in one column. */
export const TreeTitle = ({ isOpen, onPress, children }: TitleProps) =>
  onPress ? (
    <Pressable role="button" onPress={onPress} style={styles.strip}>
      <Icon name={isOpen ? 'arrow-up' : 'arrow-down'} size={font_size} color={font_color_grey} />
      <Text size="h3" color="dark" style={styles.text}>
        {children}
      </Text>
    </Pressable>
  ) : (
    <Text size="h3" color="dark" style={styles.last}>
      {children}
    </Text>
  );

interface Props extends Omit<ListItemProps, 'title' | 'children' | 'styles'> {
  title: string;
  /** Whether the row is open at first. */
  defaultActive?: boolean;
  /** The rows below this one in the tree. */
  children?: ReactNode;
}

/** A row of a tree. Its title opens and closes the rows below. A press on the rest of the row selects it. */
export function TreeCollapseItem({ title, defaultActive = false, children, ...rest }: Props) {
  const [open, setOpen] = useState(defaultActive);
  const hasRows = Children.count(children) > 0;
  return (
    <>
      <ListItem
        role="treeitem"
        aria-expanded={hasRows ? open : undefined}
        {...rest}
        styles={{ title: styles.title }}
        title={
          <TreeTitle isOpen={open} onPress={hasRows ? () => setOpen(!open) : undefined}>
            {title}
          </TreeTitle>
        }
      />
      {open && <View style={styles.block}>{children}</View>}
    </>
  );
}

const styles = StyleSheet.create({
  title: { alignSelf: 'stretch', flexShrink: 1, paddingVertical: 0 },
  strip: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: whitespace_xs,
    flexShrink: 1,
    minWidth: scaleSize(150),
    paddingVertical: whitespace_sm,
  },
  text: { flexShrink: 1 },
  // The room of the arrow stays free.
  last: { alignSelf: 'center', flexShrink: 1, marginLeft: font_size + whitespace_xs },
  block: { paddingLeft: whitespace_lg, backgroundColor: '#fff' },
});
