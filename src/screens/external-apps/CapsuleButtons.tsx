import { use } from 'react';
import { StyleSheet, View } from 'react-native';
import { SafeAreaInsetsContext } from 'react-native-safe-area-context';
import { PressArea } from '#/components/button/PressArea';
import { Icon } from '#/components/text/Icon';
import type { Capsule } from '#/screens/external-apps/bridge';
import { $t } from '#/services/text/intl';

interface Props {
  style: Capsule['style'];
  onMore: () => void;
  onClose: () => void;
}

/** Buttons above an external page, which close it or open its menu. */
export function CapsuleButtons({ style, onMore, onClose }: Props) {
  const top = (use(SafeAreaInsetsContext)?.top ?? 0) + 7;
  const color = style === 'light' ? '#fff' : '#333';
  const buttons = [
    { name: 'ellipsis', label: $t({ defaultMessage: '更多' }), onPress: onMore },
    { name: 'close', label: $t({ defaultMessage: '关闭' }), onPress: onClose },
  ] as const;
  return (
    <View style={[styles.capsule, looks[style], { top }]}>
      {buttons.map(({ name, label, onPress }, index) => (
        <PressArea
          key={name}
          aria-label={label}
          onPress={onPress}
          style={[styles.button, index > 0 && [styles.divided, { borderLeftColor: looks[style].borderColor }]]}
        >
          <Icon name={name} size={18} color={color} />
        </PressArea>
      ))}
    </View>
  );
}

const looks = {
  dark: { backgroundColor: 'rgba(255, 255, 255, 0.7)', borderColor: 'rgba(0, 0, 0, 0.15)' },
  light: { backgroundColor: 'rgba(0, 0, 0, 0.25)', borderColor: 'rgba(255, 255, 255, 0.4)' },
};

const styles = StyleSheet.create({
  capsule: {
    position: 'absolute',
    right: 15,
    zIndex: 2,
    width: 90,
    height: 30,
    flexDirection: 'row',
    justifyContent: 'center',
    alignItems: 'center',
    borderRadius: 15,
    borderWidth: StyleSheet.hairlineWidth,
  },
  button: { width: 44, height: 30, justifyContent: 'center', alignItems: 'center' },
  divided: { borderLeftWidth: StyleSheet.hairlineWidth },
});
