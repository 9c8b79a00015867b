import { StyleSheet } from 'react-native';
import { scaleSize } from '#/components/theme/sizeScale';
import { primary_color, whitespace_lg, whitespace_xs } from '#/components/theme/themeTokens';

/**
 * The styles of the green bar above reports. `slot` is its left part, which takes the remaining width. Where too little is
 * left for a name, the other part goes below.
 */
export const toolbarStyles = StyleSheet.create({
  toolbar: {
    flexDirection: 'row',
    flexWrap: 'wrap',
    justifyContent: 'space-between',
    alignItems: 'center',
    alignContent: 'center',
    rowGap: whitespace_xs,
    minHeight: scaleSize(90),
    paddingVertical: whitespace_xs,
    paddingHorizontal: whitespace_lg,
    backgroundColor: primary_color,
  },
  slot: { flexGrow: 1, flexShrink: 1, flexBasis: scaleSize(180), marginRight: whitespace_lg },
});
