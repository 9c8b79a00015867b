// The first import, so that errors of the modules below are reported, too.
import '#/app/reportCrashes';

import { registerRootComponent } from 'expo';
import { preventAutoHideAsync, setOptions } from 'expo-splash-screen';
import { Root } from '#/app/Root';

void preventAutoHideAsync();
setOptions({ fade: true });

registerRootComponent(Root);
