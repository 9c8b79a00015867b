import type { ReactNode } from 'react';
import { Pressable, StyleSheet, View } from 'react-native';
import { endTyping } from '#/components/button/endTyping';
import { useFoot } from '#/components/page/foot';
import { Text } from '#/components/text/Text';
import { toolkitStyles } from '#/components/theme/commonStyles';
import { scaleFont, scaleSize } from '#/components/theme/sizeScale';
import { error_color } from '#/components/theme/themeTokens';

interface Props<Name extends string> {
  tabs: readonly {
    name: Name;
    label: string;
    /** A dot beside the label, when something is waiting there. */
    hasDot?: boolean;
  }[];
  active: Name;
  /** Draws a tab's picture. */
  renderIcon: (name: Name, focused: boolean) => ReactNode;
  onPress: (name: Name) => void;
}

/** The tabs at the foot of a home page. */
export function BottomTabs<Name extends string>({ tabs, active, renderIcon, onPress }: Props<Name>) {
  const { bar, free } = useFoot();
  return (
    <View role="tablist" style={[toolkitStyles.tabBar.tabs, styles.bar, { paddingBottom: bar, marginBottom: -free }]}>
      {tabs.map(({ name, label, hasDot }) => {
        const focused = name === active;
        return (
          <Pressable
            key={name}
            role="tab"
            aria-selected={focused}
            onPressIn={endTyping}
            onPress={() => onPress(name)}
            style={({ pressed }) => [styles.tab, pressed && !focused && styles.pressed]}
          >
            {renderIcon(name, focused)}
            <View>
              <Text size={scaleFont(24)} color={focused ? 'primary' : 'grey'} numberOfLines={1}>
                {label}
              </Text>
              {hasDot && <View style={styles.dot} />}
            </View>
          </Pressable>
        );
      })}
    </View>
  );
}

const DOT = scaleSize(16);

const styles = StyleSheet.create({
  bar: { flexDirection: 'row', backgroundColor: '#fff' },
  tab: { flex: 1, height: scaleSize(98), alignItems: 'center', justifyContent: 'center', gap: scaleSize(4) },
  pressed: { opacity: 0.6 },
  dot: {
    position: 'absolute',
    top: -DOT / 4,
    right: -DOT,
    width: DOT,
    height: DOT,
    borderRadius: DOT / 2,
    backgroundColor: error_color,
  },
});
