import type { ReactNode } from 'react';
import { type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native';
import { Touchable } from '#/components/button/Touchable';
import { DashedBorder } from '#/components/page/DashedBorder';
import { asText } from '#/components/text/asText';
import { whitespace, whitespace_lg } from '#/components/theme/themeTokens';

interface Props {
  header?: ReactNode;
  footer?: ReactNode;
  /** "lg" gives header and body more room. */
  size?: 'lg';
  style?: StyleProp<ViewStyle>;
  /** Makes the whole card a button. */
  onPress?: () => void;
  styles?: { header?: StyleProp<ViewStyle>; body?: StyleProp<ViewStyle> };
  children?: ReactNode;
}

export function Card({ header, footer, size, style, onPress, styles: own, children }: Props) {
  const hasBody = children !== undefined;
  const roomy = size === 'lg' && styles.roomy;
  const card = (
    <View style={[styles.card, style]}>
      {header ? (
        <View style={[styles.header, roomy, own?.header]}>
          {asText(header, { size: 'h1', color: 'dark', fontWeight: 'bold' })}
        </View>
      ) : null}
      {header && hasBody ? <DashedBorder /> : null}
      {hasBody && <View style={[styles.body, roomy, own?.body]}>{children}</View>}
      {footer ? (
        <>
          <DashedBorder />
          <View style={styles.body}>{footer}</View>
        </>
      ) : null}
    </View>
  );
  return onPress ? <Touchable onPress={onPress}>{card}</Touchable> : card;
}

const styles = StyleSheet.create({
  card: { backgroundColor: '#fff', paddingLeft: whitespace_lg },
  header: { paddingTop: whitespace_lg, paddingBottom: whitespace, paddingRight: whitespace_lg },
  body: { paddingVertical: whitespace, paddingRight: whitespace_lg },
  roomy: { paddingTop: whitespace_lg, paddingBottom: whitespace_lg },
});
