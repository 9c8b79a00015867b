import { SearchBarRight } from '#/components/list/SearchBarRight';
import { scanByCamera } from '#/components/media/CameraScanner';
import { $t } from '#/services/text/intl';

/** Reads a barcode with the camera, for the `Scanner` of the screen. */
export const SearchBarScan = () => (
  <SearchBarRight aria-label={$t({ defaultMessage: '扫一扫' })} iconName="scan" onPress={() => void scanByCamera()} />
);
