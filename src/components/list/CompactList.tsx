import type { ReactNode } from 'react';
import { ScrollView, StyleSheet } from 'react-native';
import { whitespace_sm } from '#/components/theme/themeTokens';

/** The low rows of a screen for handhelds. */
export const CompactList = ({ children }: { children: ReactNode }) => (
  <ScrollView keyboardShouldPersistTaps="handled" contentContainerStyle={styles.rows}>
    {children}
  </ScrollView>
);

const styles = StyleSheet.create({ rows: { paddingVertical: whitespace_sm } });
