import { trackEvent } from '#/services/diagnostics/usageTracking';
import { navigate } from '#/services/navigation/rootNavigation';

/** Opens the photos of a delivery note. */
export function openOcr(): void {
  void trackEvent({ category: 'ocr识别', action: '点击', name: 'ocr识别' });
  navigate('vio/purchase-receive/goods-ocr');
}
