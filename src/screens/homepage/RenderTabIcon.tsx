import { Image, type ImageSourcePropType, StyleSheet } from 'react-native';
import { scaleSize } from '#/components/theme/sizeScale';
import apps from '#assets/img/apps.png';
import appsActive from '#assets/img/apps-active.png';
import homepage from '#assets/img/homepage.png';
import homepageActive from '#assets/img/homepage-active.png';
import reports from '#assets/img/reports.png';
import reportsActive from '#assets/img/reports-active.png';
import service from '#assets/img/service.png';
import serviceActive from '#assets/img/service-active.png';
import setting from '#assets/img/setting.png';
import settingActive from '#assets/img/setting-active.png';

const pictures = {
  home: [homepage, homepageActive],
  apps: [apps, appsActive],
  reports: [reports, reportsActive],
  settings: [setting, settingActive],
  service: [service, serviceActive],
} satisfies Record<string, [ImageSourcePropType, ImageSourcePropType]>;

export type TabName = keyof typeof pictures;

export const RenderTabIcon = ({ focused, name }: { focused: boolean; name: TabName }) => (
  <Image source={pictures[name][focused ? 1 : 0]} style={styles.picture} />
);

const styles = StyleSheet.create({ picture: { width: scaleSize(44), height: scaleSize(44) } });
