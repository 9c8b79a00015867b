import type { ReactNode } from 'react';
import { Pressable, type PressableProps, type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native';
import { pressedBySpace } from '#/components/button/spaceKey';
import { asText } from '#/components/text/asText';
import { emsOf } from '#/components/text/emsOf';
import { Icon } from '#/components/text/Icon';
import { Text } from '#/components/text/Text';
import { scaleSize } from '#/components/theme/sizeScale';
import {
  background_color,
  bottom_border_color,
  font_color_grey,
  font_size,
  whitespace,
  whitespace_lg,
  whitespace_sm,
} from '#/components/theme/themeTokens';

type Part = 'container' | 'content' | 'title' | 'body' | 'extra';

export interface ListItemProps
  extends Pick<
    PressableProps,
    'onPress' | 'onLongPress' | 'onPressOut' | 'role' | 'aria-checked' | 'aria-disabled' | 'aria-expanded'
  > {
  title?: ReactNode;
  /** Marks the title with a red asterisk. */
  required?: boolean;
  /** Drawn at the right end. */
  extra?: ReactNode;
  /** Draws a text at the right end in light grey. */
  light?: boolean;
  /** The most lines of a text at the right end. */
  extraLines?: number;
  arrow?: boolean;
  styles?: Partial<Record<Part, StyleProp<ViewStyle>>>;
  /** Drawn between title and extra, in the remaining width. A long name stands here, above its details. */
  children?: ReactNode;
}

const AMOUNT = /^[-+¥]*[\d,]+\.\d+%?$/;
/** Long texts wrap, so that short ones beside them stay on one line. An amount in two lines would look like two. */
const isLong = (content: ReactNode) => typeof content === 'string' && emsOf(content) > 8 && !AMOUNT.test(content);

export function ListItem({
  title,
  required,
  extra,
  light,
  extraLines,
  arrow,
  styles: own,
  children,
  onPress,
  onLongPress,
  onPressOut,
  ...meaning
}: ListItemProps) {
  const row = (
    <View style={styles.line}>
      <View style={[styles.content, own?.content]}>
        {title ? (
          <View style={[styles.title, isLong(title) && styles.longTitle, own?.title]}>
            {asText(title, { size: 'h3', color: 'dark', style: styles.titleText })}
            {required && (
              <Text size="h3" color="error" fontWeight="bold">
                *
              </Text>
            )}
          </View>
        ) : null}
        {children !== undefined && (
          <View style={[styles.body, extra !== undefined && styles.besideExtra, own?.body]}>{children}</View>
        )}
        {extra !== undefined && (
          <View style={[styles.extra, (isLong(extra) || !isLong(title)) && styles.shrinks, own?.extra]}>
            {asText(extra, {
              size: 'h3',
              color: light ? 'light' : arrow ? 'dark' : 'grey',
              numberOfLines: extraLines,
              style: styles.extraText,
            })}
          </View>
        )}
      </View>
      {arrow && <Icon name="arrow-right" size={font_size} color={font_color_grey} style={styles.arrow} />}
    </View>
  );

  if (!onPress && !onLongPress && !onPressOut) {
    return (
      <View {...meaning} style={[styles.container, own?.container]}>
        {row}
      </View>
    );
  }
  return (
    <Pressable
      role="button"
      {...meaning}
      {...(meaning.role && pressedBySpace(onPress))}
      onPress={onPress}
      onLongPress={onLongPress}
      onPressOut={onPressOut}
      style={({ pressed }) => [styles.container, pressed && styles.pressed, own?.container]}
    >
      {row}
    </Pressable>
  );
}

const styles = StyleSheet.create({
  container: { backgroundColor: '#fff', paddingLeft: whitespace_lg },
  pressed: { backgroundColor: background_color },
  line: {
    flexDirection: 'row',
    alignItems: 'center',
    paddingRight: whitespace_lg,
    borderBottomWidth: StyleSheet.hairlineWidth,
    borderBottomColor: bottom_border_color,
  },
  content: {
    flex: 1,
    flexDirection: 'row',
    justifyContent: 'space-between',
    alignItems: 'center',
    minHeight: scaleSize(100),
  },
  title: { flexDirection: 'row', flexShrink: 0, paddingRight: whitespace, paddingVertical: whitespace_sm },
  titleText: { flexShrink: 1 },
  body: { flex: 1, paddingVertical: whitespace },
  besideExtra: { paddingRight: whitespace_sm },
  extra: { flexShrink: 0, alignItems: 'flex-end', paddingVertical: whitespace_sm },
  extraText: { textAlign: 'right' },
  shrinks: { flexShrink: 1 },
  // Keeps the words of the title whole, however long the text beside it is.
  longTitle: { flexShrink: 1, minWidth: scaleSize(200) },
  arrow: { marginLeft: 5 },
});
