import type { ReactNode } from 'react';
import { ScrollView, StyleSheet } from 'react-native';
import { whitespace_sm } from '#/components/theme/themeTokens';

/** A list of low rows, for screens of handhelds. */
export const CompactList = ({ children }: { children: ReactNode }) => (
  <ScrollView keyboardShouldPersistTaps="handled" contentContainerStyle={styles.rows}>
    {children}
  </ScrollView>
);

const styles = StyleSheet.create({ rows: { paddingVertical: whitespace_sm } });
