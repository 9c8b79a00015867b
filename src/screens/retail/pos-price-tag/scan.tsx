import { useRef, useState } from 'react';
import { ScrollView, StyleSheet, useWindowDimensions, View } from 'react-native';
import { PressArea } from '#/components/button/PressArea';
import { GoodsAvatar } from '#/components/goods/GoodsAvatar';
import { Modal } from '#/components/overlay/Modal';
import { Icon } from '#/components/text/Icon';
import { Text } from '#/components/text/Text';
import { scaleFont, scaleSize } from '#/components/theme/sizeScale';
import { border_radius, whitespace, whitespace_lg } from '#/components/theme/themeTokens';
import { ScanLine } from '#/devices/camera/ScanLine';
import { type DetectedCode, detectedCodeOf, symbologies } from '#/devices/camera/symbologies';
import { useIsForeground } from '#/devices/camera/useIsForeground';
import { Viewfinder } from '#/devices/camera/Viewfinder';
import { lineKey } from '#/services/documents/lineKey';
import { closeScreen } from '#/services/navigation/closeScreen';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';
import type { PriceTagLine } from '#/trade/till/priceTag/priceTagDraft';

export interface Params {
  /** Gets each code, and hands over what has become of it. */
  onBarCodeRead: (code: string, show: (line: PriceTagLine) => void) => void;
}

/** The time to turn to the next shelf. */
const PAUSE = 4000;

/** Reads one code after the other with the camera, until it is closed. */
function PriceTagCamera({ navigation, route }: ScreenProps<Params>) {
  const isForeground = useIsForeground();
  const { width, height } = useWindowDimensions();
  const last = useRef(-PAUSE);
  const [lines, setLines] = useState<PriceTagLine[]>([]);

  const show = (line: PriceTagLine) =>
    setLines((shown) => [line, ...shown.filter((each) => lineKey(each) !== lineKey(line))]);
  const take = (detected: DetectedCode) => {
    const now = performance.now();
    if (!detected.text || !navigation.isFocused() || now - last.current < PAUSE) return;
    last.current = now;
    route.params.onBarCodeRead(detectedCodeOf(detected), show);
  };

  return (
    <View style={styles.screen}>
      <Viewfinder
        isActive={isForeground}
        symbologies={symbologies(true)}
        onDetect={take}
        onRefused={() => Modal.error($t({ defaultMessage: '提示' }), $t({ defaultMessage: '请开启相机权限' }))}
      />
      <View style={styles.line}>
        <ScanLine />
      </View>
      <ScrollView style={[styles.lines, { top: Math.min(width, height) / 2 }]}>
        {lines.map((line) => (
          <View key={lineKey(line)} style={styles.row}>
            <GoodsAvatar compress images={line.posImageDTOS} />
            <Text size="h3" color="#fff" style={styles.name}>
              {line.itemName}
            </Text>
            <Text size="h3" color="#fff">
              {`x${line.itemAmount}`}
            </Text>
          </View>
        ))}
      </ScrollView>
      <PressArea
        aria-label={$t({ defaultMessage: '关闭' })}
        onPress={() => closeScreen(navigation, route)}
        style={styles.close}
      >
        <Icon name="close-square" size={scaleFont(60)} color="#fff" />
      </PressArea>
    </View>
  );
}

const styles = StyleSheet.create({
  screen: { flex: 1, overflow: 'hidden', backgroundColor: '#000' },
  line: { ...StyleSheet.absoluteFill, pointerEvents: 'none' },
  lines: { position: 'absolute', left: whitespace_lg, right: whitespace_lg, bottom: whitespace_lg },
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: whitespace,
    marginTop: whitespace,
    padding: whitespace,
    borderRadius: border_radius,
    backgroundColor: 'rgba(0, 0, 0, 0.5)',
  },
  name: { flex: 1 },
  close: { position: 'absolute', top: scaleSize(100), left: scaleSize(30) },
});

export const StackScreen = defineScreen<Params>({
  name: 'retail/pos-price-tag/scan',
  component: PriceTagCamera,
  options: { headerShown: false },
});
