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
  isOpen: boolean;
  onPress: () => void;
  children: string;
}

/** The title of a row that opens and closes the rows below it in the tree. */
export const FoldingTitle = ({ isOpen, onPress, children }: TitleProps) => (
  <Pressable role="button" onPress={onPress} style={styles.strip}>
    <Icon name={isOpen ? 'arrow-up' : 'arrow-down'} size={font_size} color={font_color_grey} />
    <Text size="h3" color="dark" style={styles.text}>
      {children}
    </Text>
  </Pressable>
);

interface Props extends Omit<ListItemProps, 'title' | 'children'> {
  title: string;
  /** Whether the row is open at first. */
  defaultActive?: boolean;
  /** The rows below this one in the tree. */
  children?: ReactNode;
}

/**
 * A row of a tree. Its title opens and closes the rows below. A press on the rest of the row selects it, and a press
 * anywhere if there are no rows below.
 */
export function TreeCollapseItem({ title, defaultActive = false, styles: own, children, ...rest }: Props) {
  const [open, setOpen] = useState(defaultActive);
  if (!Children.count(children))
    return <ListItem {...rest} title={title} styles={{ ...own, title: [styles.last, own?.title] }} />;
  return (
    <>
      <ListItem
        role="treeitem"
        aria-expanded={open}
        {...rest}
        styles={{ ...own, title: [styles.title, own?.title] }}
        title={
          <FoldingTitle isOpen={open} onPress={() => setOpen(!open)}>
            {title}
          </FoldingTitle>
        }
      />
      {open && <View style={styles.block}>{children}</View>}
    </>
  );
}

const styles = StyleSheet.create({
  title: { alignSelf: 'stretch', flexShrink: 1, paddingVertical: 0 },
  // Aligns the title with titles that have an arrow.
  last: { paddingLeft: font_size + whitespace_xs },
  strip: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: whitespace_xs,
    flexShrink: 1,
    minWidth: scaleSize(150),
    paddingVertical: whitespace_sm,
  },
  text: { flexShrink: 1 },
  block: { paddingLeft: whitespace_lg, backgroundColor: '#fff' },
});
