// First, so that it also hears of modules that fail to load.
import '#/app/reportCrashes';

import { registerRootComponent } from 'expo';
import { preventAutoHideAsync, setOptions } from 'expo-splash-screen';
import { App } from '#/app/App';
import { startApp } from '#/app/startApp';

void preventAutoHideAsync();
setOptions({ fade: true });
const app = startApp();

registerRootComponent(() => <App {...app} />);
