import { registerRootComponent } from 'expo';
import { preventAutoHideAsync } from 'expo-splash-screen';
import { App } from '#/app/App';
import { startApp } from '#/app/startApp';

void preventAutoHideAsync();
const app = startApp();

registerRootComponent(() => <App {...app} />);
