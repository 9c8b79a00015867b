import type { ReactNode } from 'react';
import { StyleSheet, View, type ViewProps } from 'react-native';
import { asText } from '#/components/text/asText';
import {
  background_color,
  font_color_grey,
  font_size_h4,
  whitespace_lg,
  whitespace_sm,
} from '#/components/theme/themeTokens';

interface Props extends ViewProps {
  renderHeader?: ReactNode;
  /** The group's rows, each a `ListItem`. */
  children?: ReactNode;
}

export function List({ renderHeader, children, ...rest }: Props) {
  return (
    <View {...rest}>
      {renderHeader ? (
        <View style={styles.header}>{asText(renderHeader, { size: font_size_h4, color: font_color_grey })}</View>
      ) : null}
      {children}
    </View>
  );
}

const styles = StyleSheet.create({
  header: { paddingHorizontal: whitespace_lg, paddingVertical: whitespace_sm, backgroundColor: background_color },
});
