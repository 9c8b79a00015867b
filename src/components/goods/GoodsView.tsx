import { type ComponentProps, Fragment, type ReactNode } from 'react';
import { type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native';
import { GoodsItem } from '#/components/goods/GoodsItem';
import { asText } from '#/components/text/asText';
import { scaleSize } from '#/components/theme/sizeScale';
import { bottom_border_color, whitespace, whitespace_lg } from '#/components/theme/themeTokens';
import { barcodeText } from '#/services/goods/barcode';
import type { GoodsRecord } from '#/services/goods/records';
import { $t } from '#/services/text/intl';

interface Props extends Omit<ComponentProps<typeof GoodsItem>, 'size'> {
  /** The first of several, joined by ",", is shown. */
  barcode?: string | null;
  /** Further lines. */
  extra?: readonly ReactNode[];
  /** False in the last row of a group. */
  bordered?: boolean;
  style?: StyleProp<ViewStyle>;
}

/** Returns the props of a product for its row: `<GoodsView {...ofGoods(goods)} …/>`. */
export const ofGoods = ({
  itemName,
  itemSpec,
  itemBarcode,
  posImageDTOS,
}: Pick<GoodsRecord, 'itemName' | 'itemBarcode' | 'posImageDTOS'> & { itemSpec?: string }) => ({
  itemName,
  itemSpec,
  barcode: itemBarcode,
  posImageDTOS,
});

/** A row of a product list. The children are the screen's own controls. */
export function GoodsView({
  itemSpec,
  barcode,
  extra = [],
  bordered = true,
  style,
  children,
  showImage = true,
  ...goods
}: Props) {
  const spec = typeof itemSpec === 'string' ? $t({ defaultMessage: '规格：{itemSpec}' }, { itemSpec }) : itemSpec;
  const lines = [spec, barcodeText(barcode), ...extra].map((line, index) => (
    <Fragment key={index}>{asText(line, { size: 'sm', color: 'grey' })}</Fragment>
  ));
  return (
    <View style={[styles.row, style]}>
      <GoodsItem {...goods} showImage={showImage} itemSpec={lines}>
        {children ? <View style={styles.controls}>{children}</View> : null}
      </GoodsItem>
      {bordered && <View style={[styles.border, showImage && styles.besidePicture]} />}
    </View>
  );
}

const styles = StyleSheet.create({
  row: { paddingHorizontal: whitespace_lg, paddingVertical: scaleSize(15), backgroundColor: '#fff' },
  controls: { alignItems: 'flex-end', marginTop: whitespace },
  border: {
    position: 'absolute',
    bottom: 0,
    left: whitespace_lg,
    right: 0,
    height: StyleSheet.hairlineWidth,
    backgroundColor: bottom_border_color,
  },
  besidePicture: { left: whitespace_lg + whitespace + scaleSize(140) },
});
