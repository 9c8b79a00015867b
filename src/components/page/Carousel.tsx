import { Children, type ReactNode, useRef, useState } from 'react';
import { Platform, ScrollView, type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native';
import { wholePage } from '#/components/page/Pager';
import { usePulled } from '#/components/page/usePulled';
import { scaleSize } from '#/components/theme/sizeScale';
import { primary_color } from '#/components/theme/themeTokens';

interface Props {
  style?: StyleProp<ViewStyle>;
  /** One slide each. */
  children?: ReactNode;
}

/** Slides to swipe through, with a dot for each. */
export function Carousel({ style, children }: Props) {
  const [width, setWidth] = useState(0);
  const [active, setActive] = useState(0);
  const slides = Children.toArray(children);
  const scroller = useRef<ScrollView>(null);
  usePulled(scroller, true);
  return (
    <View style={style} onLayout={({ nativeEvent }) => setWidth(nativeEvent.layout.width)}>
      <ScrollView
        ref={scroller}
        horizontal
        pagingEnabled
        showsHorizontalScrollIndicator={false}
        scrollEventThrottle={100}
        onScroll={({ nativeEvent: { contentOffset, contentSize } }) =>
          contentSize.width && setActive(Math.round((contentOffset.x / contentSize.width) * slides.length))
        }
        contentContainerStyle={{ width: `${slides.length * 100}%` }}
      >
        {slides.map((slide, index) => (
          <View key={index} style={[wholePage, width ? { width } : styles.slide]}>
            {slide}
          </View>
        ))}
      </ScrollView>
      <View style={styles.dots}>
        {Array.from({ length: Math.max(1, slides.length) }, (_, index) => (
          <View key={index} style={[styles.dot, index === active && styles.active]} />
        ))}
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  // Until its width is known, a browser draws a slide as narrow as its content.
  slide: Platform.select<ViewStyle>({ web: { opacity: 0 }, default: { flex: 1 } }),
  dots: {
    position: 'absolute',
    bottom: scaleSize(20),
    alignSelf: 'center',
    flexDirection: 'row',
    pointerEvents: 'none',
  },
  dot: {
    width: scaleSize(16),
    height: scaleSize(16),
    borderRadius: scaleSize(8),
    marginHorizontal: scaleSize(6),
    backgroundColor: 'rgba(0, 0, 0, 0.3)',
  },
  active: { backgroundColor: primary_color },
});
