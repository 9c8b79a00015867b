import { createContext, type ReactNode, use, useEffect, useState } from 'react';
import { StyleSheet, View } from 'react-native';

/** Adds 1 or -1 to the number of loading cards. */
const Count = createContext<(change: 1 | -1) => void>(() => {});

/** Reports to the surrounding cover while something is loading. */
export function useLoadingCover(isLoading: boolean): void {
  const count = use(Count);
  useEffect(() => {
    if (!isLoading) return;
    count(1);
    return () => count(-1);
  }, [isLoading, count]);
}

/** Blocks touches while one of its cards is loading, so that figures always match the chosen dates and branches. */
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
