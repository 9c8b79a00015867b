import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { PressArea } from '#/components/button/PressArea';
import { CardView } from '#/components/page/CardView';
import { Icon } from '#/components/text/Icon';
import { Text } from '#/components/text/Text';
import { scaleFont, scaleSize } from '#/components/theme/sizeScale';
import { light_color, whitespace, whitespace_lg, whitespace_xs } from '#/components/theme/themeTokens';
import { hasRoute, navigate } from '#/services/navigation/rootNavigation';
import type { RouteName } from '#/services/navigation/routes';
import { $t } from '#/services/text/intl';

interface Props {
  title: string;
  /** The screen that edits the contents of the card. */
  editor?: RouteName;
  /** The screen with the full list. */
  list?: RouteName;
  children: ReactNode;
}

export function HomeCard({ title, editor, list, children }: Props) {
  return (
    <CardView style={styles.card}>
      <View style={styles.header}>
        <Text role="heading" size="h2" color="dark" fontWeight="bold">
          {title}
        </Text>
        {editor && hasRoute(editor) && (
          <PressArea aria-label={$t({ defaultMessage: '编辑{title}' }, { title })} onPress={() => navigate(editor)}>
            <Icon name="edit" size={scaleFont(36)} color={light_color} />
          </PressArea>
        )}
        {list && hasRoute(list) && (
          <PressArea onPress={() => navigate(list)} style={styles.more}>
            <Text color="light">{$t({ defaultMessage: '查看更多' })}</Text>
            <Icon name="arrow-right" size={scaleFont(24)} color={light_color} />
          </PressArea>
        )}
      </View>
      {children}
    </CardView>
  );
}

/** The text of an empty card. */
export const Nothing = ({ children }: { children: string }) => (
  <View style={styles.strip}>
    <Text color="light">{children}</Text>
  </View>
);

const styles = StyleSheet.create({
  card: { paddingHorizontal: whitespace_lg, paddingVertical: whitespace },
  header: { flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between', height: scaleSize(60) },
  more: { flexDirection: 'row', alignItems: 'center', gap: whitespace_xs / 2 },
  strip: { height: scaleSize(60), alignItems: 'center', justifyContent: 'center' },
});
