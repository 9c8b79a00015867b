import { useRef, useState } from 'react';
import { ScrollView, StyleSheet, useWindowDimensions, View } from 'react-native';
import { GoodsAvatar } from '#/components/goods/GoodsAvatar';
import { useFoot } from '#/components/page/foot';
import { Text } from '#/components/text/Text';
import { border_radius, whitespace, whitespace_lg } from '#/components/theme/themeTokens';
import { CodeCamera } from '#/devices/camera/CodeCamera';
import { lineKey } from '#/services/documents/lineKey';
import { closeScreen } from '#/services/navigation/closeScreen';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import type { PriceTagLine } from '#/trade/till/priceTag/priceTagDraft';

export interface Params {
  /** Receives each code, and calls `show` with the new line. */
  onBarCodeRead: (code: string, show: (line: PriceTagLine) => void) => void;
}

/** The pause between two codes, in which the user goes to the next shelf. */
const PAUSE = 4000;

/** Reads codes with the camera until the user closes it. */
function PriceTagCamera({ navigation, route }: ScreenProps<Params>) {
  const { width, height } = useWindowDimensions();
  const { bar } = useFoot();
  const last = useRef(-PAUSE);
  const [lines, setLines] = useState<PriceTagLine[]>([]);

  const show = (line: PriceTagLine) =>
    setLines((shown) => [line, ...shown.filter((each) => lineKey(each) !== lineKey(line))]);
  const take = (code: string) => {
    const now = performance.now();
    if (!navigation.isFocused() || now - last.current < PAUSE) return;
    last.current = now;
    route.params.onBarCodeRead(code, show);
  };

  return (
    <CodeCamera readsQR onCode={take} onClose={() => closeScreen(navigation, route)}>
      <ScrollView style={[styles.lines, { top: Math.min(width, height) / 2, bottom: whitespace_lg + bar }]}>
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
    </CodeCamera>
  );
}

const styles = StyleSheet.create({
  lines: { position: 'absolute', left: whitespace_lg, right: whitespace_lg },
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
});

export const StackScreen = defineScreen<Params>({
  name: 'retail/pos-price-tag/scan',
  component: PriceTagCamera,
  options: { headerShown: false },
});
