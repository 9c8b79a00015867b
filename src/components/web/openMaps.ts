import { Linking, Platform } from 'react-native';
import { choose } from '#/components/overlay/ask';
import { Modal } from '#/components/overlay/Modal';
import { applicationId, TENCENT_MAP_KEY } from '#/services/platform/buildConfig';
import { $t } from '#/services/text/intl';

interface MapPoint {
  latitude: number | string;
  longitude: number | string;
  /** The place's name. */
  title: string;
  /** Its address. */
  content: string;
}

/** Map apps and the links that open a point in them. */
function mapLinks({ latitude, longitude, title, content }: MapPoint) {
  const [name, address] = [title, content].map((text) => encodeURIComponent(text ?? '')) as [string, string];
  const app = Platform.OS === 'ios' ? 'iosamap' : 'androidamap';
  return [
    {
      label: $t({ defaultMessage: '高德地图' }),
      value: `${app}://viewMap?sourceApplication=${applicationId}&poiname=${name}&lat=${latitude}&lon=${longitude}&dev=0`,
    },
    {
      label: $t({ defaultMessage: '腾讯地图' }),
      value:
        `qqmap://map/marker?marker=coord:${latitude},${longitude};title:${name};addr:${address}` +
        `&referer=${encodeURIComponent(TENCENT_MAP_KEY)}`,
    },
  ];
}

/** Coordinates come from the back office as numbers or as text. */
function coordinate(value: number | string, limit: number): number {
  const degrees = value === '' ? Number.NaN : Number(value);
  return Math.abs(degrees) <= limit ? degrees : Number.NaN;
}

const canOpen = (link: string): Promise<boolean> => Linking.canOpenURL(link).catch(() => false);

/** Opens a point in a map app that the user chooses. */
export async function openMaps(point: MapPoint): Promise<void> {
  const latitude = coordinate(point.latitude, 90);
  const longitude = coordinate(point.longitude, 180);
  const hint = $t({ defaultMessage: '提示' });
  if (Number.isNaN(latitude + longitude))
    return Modal.error(hint, $t({ defaultMessage: '位置信息不正确，无法打开地图' }));

  const links = mapLinks({ ...point, latitude, longitude });
  const installed = await Promise.all(links.map(({ value }) => canOpen(value)));
  const offered = links.filter((_, index) => installed[index]);
  const link = await choose($t({ defaultMessage: '打开地图' }), offered.length ? offered : links);
  if (!link) return;
  try {
    await Linking.openURL(link);
  } catch {
    Modal.error(hint, $t({ defaultMessage: '无法打开应用程序，请检查是否已安装' }));
  }
}
