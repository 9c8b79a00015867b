import { StyleSheet } from 'react-native';
import { scaleSize } from '#/components/theme/sizeScale';
import { primary_color, whitespace_lg } from '#/components/theme/themeTokens';

/** The styles of the green bar above reports. `slot` is its left part, which takes the remaining width. */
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
