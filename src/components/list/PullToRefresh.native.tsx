import { RefreshControl } from 'react-native';

export { RefreshControl as PullToRefresh };
