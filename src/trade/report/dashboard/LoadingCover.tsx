import { createContext, type ReactNode, use, useEffect, useState } from 'react';
import { StyleSheet, View } from 'react-native';

/** Counts one more card that is loading, or one less. */
const Count = createContext<(change: 1 | -1) => void>(() => {});

/** Tells the cover around it for as long as something loads. */
export function useLoadingCover(isLoading: boolean): void {
  const count = use(Count);
  useEffect(() => {
    if (!isLoading) return;
    count(1);
    return () => count(-1);
  }, [isLoading, count]);
}

/** Takes every touch while one of the cards within is loading, so that dates, branches and figures belong together. */
export function LoadingCover({ children }: { children: ReactNode }) {
  const [loading, setLoading] = useState(0);
  const [count] = useState(() => (change: 1 | -1) => setLoading((before) => before + change));
  return (
    <Count value={count}>
      <View style={styles.whole} aria-busy={loading > 0}>
        {children}
        {loading > 0 && <View testID="cover" style={StyleSheet.absoluteFill} />}
      </View>
    </Count>
  );
}

const styles = StyleSheet.create({ whole: { flex: 1 } });
