import { StyleSheet } from 'react-native';
import { scaleSize } from '#/components/theme/sizeScale';
import {
  background_color,
  bottom_border_color,
  error_color,
  font_color_dark,
  lighter_color,
  primary_color,
  whitespace,
  whitespace_lg,
} from '#/components/theme/themeTokens';

const hairline = StyleSheet.hairlineWidth;

const swipeAction = StyleSheet.create({
  remove: { backgroundColor: error_color, color: '#fff' },
  edit: { backgroundColor: lighter_color, color: '#fff' },
});

const separate = StyleSheet.create({
  horizontal: { width: '100%', height: hairline, backgroundColor: bottom_border_color },
});

const fragments = StyleSheet.create({
  /** The body of a screen. */
  container: { flex: 1, backgroundColor: background_color },
  /** A card in a column of cards. */
  card: { marginBottom: whitespace },
  /** A gap above a block. */
  gutter: { marginTop: whitespace },
  /** The specification line under a product name. */
  spec: { marginTop: scaleSize(12) },
  /** A text button in a header. */
  headerBtn: { paddingVertical: scaleSize(20), paddingHorizontal: scaleSize(30) },
  /** A search field instead of a screen's title. It takes nearly all the room of the sides. */
  titleField: { flexGrow: 99, maxWidth: '100%', alignItems: 'stretch' },
  /** The unit beside a quantity. */
  unit: {
    width: scaleSize(120),
    height: scaleSize(60),
    justifyContent: 'center',
    alignItems: 'flex-end',
    marginLeft: whitespace_lg,
    paddingLeft: scaleSize(30),
    borderLeftWidth: hairline,
    borderLeftColor: lighter_color,
  },
  /** A block of document information. */
  orderInfo: { padding: whitespace, backgroundColor: '#f8f8f8' },
  /** A grid row. Its cells lie `whitespace` apart and flush with the row's edges. */
  row: { flexDirection: 'row', marginHorizontal: -whitespace / 2 },
  column: { flex: 1, marginHorizontal: whitespace / 2 },
  /** The content of a scrolling list. */
  list: { paddingBottom: 34 },
  /** The content of a list of shadowed cards. */
  shadowList: { paddingHorizontal: whitespace_lg, paddingBottom: 34 },
  /** A text field inside a dialog. */
  modalInput: {
    flex: 1,
    height: scaleSize(68),
    marginVertical: whitespace / 2,
    paddingHorizontal: whitespace,
    paddingVertical: 0,
    borderWidth: hairline,
    borderColor: '#bbb',
    borderRadius: scaleSize(8),
    color: font_color_dark,
  },
  /** A row body. */
  itemWrap: { flex: 1 },
  /** The empty state of a list. */
  emptyList: { flex: 1, height: scaleSize(400), justifyContent: 'center', alignItems: 'center' },
});

export const commonStyles = { ...fragments, swipeAction, separate };

/** The styles of tab bars, tabs, pickers and swiped rows. */
export const toolkitStyles = {
  tabBar: StyleSheet.create({
    barItemTitle: { fontSize: 14 },
    tabs: { borderTopWidth: hairline, borderTopColor: bottom_border_color },
  }),
  tabs: StyleSheet.create({
    topTabBarSplitLine: { borderBottomWidth: hairline, borderBottomColor: bottom_border_color },
    bottomTabBarSplitLine: { borderTopWidth: hairline, borderTopColor: bottom_border_color },
  }),
  picker: StyleSheet.create({ actionText: { color: primary_color } }),
  swipeAction,
};
