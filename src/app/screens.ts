// Made by `npm run screens`.
import type { RegisteredScreen } from '#/app/registry';
import { $t } from '#/services/intl';

export const screens: RegisteredScreen[] = [
  { name: 'dealer/home', load: () => import('#/screens/dealer/home'), frame: () => ({ title: $t({ defaultMessage: '首页' }), headerBackVisible: false, gestureEnabled: false }) },
  { name: 'homepage/index', load: () => import('#/screens/homepage/index'), frame: () => ({ title: $t({ defaultMessage: '首页' }), headerBackVisible: false, gestureEnabled: false }) },
];
