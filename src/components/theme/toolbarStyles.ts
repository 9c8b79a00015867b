import { StyleSheet } from 'react-native';
import { scaleSize } from '#/components/theme/sizeScale';
import { primary_color, whitespace_lg } from '#/components/theme/themeTokens';

/** The green bar above reports, and the place at its left that takes the width the rest leaves. */
export const toolbarStyles = StyleSheet.create({
  toolbar: {
    flexDirection: 'row',
    justifyContent: 'space-between',
    alignItems: 'center',
    height: scaleSize(90),
    paddingHorizontal: whitespace_lg,
    backgroundColor: primary_color,
  },
  slot: { flex: 1, marginRight: whitespace_lg },
});
